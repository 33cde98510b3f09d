export const INK = { red: 28, green: 43, blue: 90 }

export type InkBox = { left: number; top: number; right: number; bottom: number }

/** Repaints the RGBA pixels of a photo as ink on nothing; answers where the ink is, if there is any. */
export function keepOnlyInk(pixels: Uint8ClampedArray, width: number, ink = INK): InkBox | undefined {
  const greys = greyLevels(pixels)
  const paper = paperLevel(greys)
  const cut = paper - 28
  const full = Math.max(0, paper - 110)
  const strengths = Float32Array.from(greys, grey => {
    if (grey >= cut) return 0
    return grey <= full ? 1 : (cut - grey) / (cut - full)
  })
  strengths.forEach((strength, i) => {
    pixels.set([ink.red, ink.green, ink.blue, Math.round(255 * strength ** 0.85)], i * 4)
  })
  return inkBox(strengths.length, width, i => (strengths[i] ?? 0) > 0.35)
}

/** The smallest box around all ink; none where there is too little of it to be a signature. */
export function inkBox(count: number, width: number, isInk: (pixel: number) => boolean): InkBox | undefined {
  const box = { left: Infinity, top: Infinity, right: -1, bottom: -1 }
  for (let i = 0; i < count; i++) {
    if (!isInk(i)) continue
    const x = i % width
    const y = Math.floor(i / width)
    box.left = Math.min(box.left, x)
    box.right = Math.max(box.right, x)
    box.top = Math.min(box.top, y)
    box.bottom = Math.max(box.bottom, y)
  }
  if (box.right < 0 || (box.right - box.left) * (box.bottom - box.top) < 60) return undefined
  return box
}

function greyLevels(pixels: Uint8ClampedArray) {
  const greys = new Uint8Array(pixels.length / 4)
  for (let i = 0; i < greys.length; i++) {
    const [red = 0, green = 0, blue = 0] = pixels.subarray(i * 4, i * 4 + 3)
    greys[i] = Math.round(0.299 * red + 0.587 * green + 0.114 * blue)
  }
  return greys
}

/** Paper is what the brightest 35 percent of a photo show. */
function paperLevel(greys: Uint8Array) {
  const counts = new Uint32Array(256)
  for (const grey of greys) counts[grey] = (counts[grey] ?? 0) + 1
  let seen = 0
  for (let level = 255; level > 0; level--) {
    seen += counts[level] ?? 0
    if (seen >= greys.length * 0.35) return level
  }
  return 0
}
