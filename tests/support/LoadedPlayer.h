#pragma once

// Reads the game's own tables, and the player from the store, as a start does.
void loadPlayerWithTables();
