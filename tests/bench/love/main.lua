-- 10,000 sprites of 16 x 16 from one atlas, each moved in every frame. Prints the seconds that a
-- frame takes in the fastest ten in a row.
local ffi = require("ffi")
ffi.cdef("void glFinish();")
local gl = ffi.load("GLESv2")

local count = 10000
local batch, quads, x, y, dx, dy = nil, {}, {}, {}, {}, {}

function love.load()
    local atlas = love.image.newImageData(256, 256)
    atlas:mapPixel(function() return 1, 1, 1, 1 end)
    batch = love.graphics.newSpriteBatch(love.graphics.newImage(atlas), count, "stream")
    for i = 1, count do
        quads[i] = love.graphics.newQuad(i % 16 * 16, math.floor(i / 16) % 16 * 16, 16, 16, 256, 256)
        x[i], y[i] = math.random() * 480, math.random() * 854
        dx[i], dy[i] = math.random() * 200 - 100, math.random() * 200 - 100
        batch:add(quads[i], x[i], y[i], 0, 1, 1, 8, 8)
    end
end

local function move(dt)
    for i = 1, count do
        x[i], y[i] = x[i] + dx[i] * dt, y[i] + dy[i] * dt
        if x[i] < 0 or x[i] > 480 then dx[i] = -dx[i] end
        if y[i] < 0 or y[i] > 854 then dy[i] = -dy[i] end
        batch:set(i, quads[i], x[i], y[i], 0, 1, 1, 8, 8)
    end
end

local function frame()
    move(1 / 60)
    love.graphics.origin()
    love.graphics.clear()
    love.graphics.draw(batch)
    love.graphics.present()
    gl.glFinish() -- without a display nobody else waits for the picture
end

function love.run()
    love.load()
    local best = 1
    for tens = 1, 10 do
        local start = love.timer.getTime()
        for i = 1, 10 do frame() end
        best = math.min(best, (love.timer.getTime() - start) / 10)
    end
    print(best)
    return function() return 0 end
end
