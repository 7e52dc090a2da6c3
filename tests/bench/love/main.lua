-- 10,000 sprites of 16 x 16 from one atlas, each moved in every frame. Prints the seconds that a
-- frame takes.
local ffi = require("ffi")
ffi.cdef("void glFinish();")
local gl = ffi.load("GLESv2")

local count, warmUp, frames = 10000, 10, 50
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

function love.run()
    love.load()
    local start
    for frame = -warmUp, frames do
        if frame == 0 then start = love.timer.getTime() end
        move(1 / 60)
        love.graphics.origin()
        love.graphics.clear()
        love.graphics.draw(batch)
        love.graphics.present()
        gl.glFinish() -- without a display nobody else waits for the picture
    end
    print((love.timer.getTime() - start) / frames)
    return function() return 0 end
end
