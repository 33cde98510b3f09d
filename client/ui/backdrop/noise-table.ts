const SIDE = 256

/** Random values between 0 and 1 that are the same on every device. */
export const NOISE_TABLE = noiseTable()

function noiseTable() {
  const table = new Float32Array(SIDE * SIDE)
  let state = 1234567
  // The product outgrows exact numbers and is rounded; that rounding is part of the picture.
  for (let i = 0; i < table.length; i++) {
    state = (state * 1103515245 + 12345) & 0x7fffffff
    table[i] = state / 2147483647
  }
  return table
}

export function fractal(x: number, y: number, octaves: number) {
  let sum = 0
  for (let octave = 0, amplitude = 0.5; octave < octaves; octave++, amplitude /= 2) {
    sum += amplitude * noise(x, y)
    x = 2.03 * x + 17.1
    y = 2.03 * y + 9.2
  }
  return sum
}

function noise(x: number, y: number) {
  const column = Math.floor(x)
  const row = Math.floor(y)
  const across = smooth(x - column)
  const down = smooth(y - row)
  const upper = entry(column, row) * (1 - across) + entry(column + 1, row) * across
  const lower = entry(column, row + 1) * (1 - across) + entry(column + 1, row + 1) * across
  return upper * (1 - down) + lower * down
}

function entry(column: number, row: number) {
  return NOISE_TABLE[(row & (SIDE - 1)) * SIDE + (column & (SIDE - 1))] as number
}

function smooth(share: number) {
  return share * share * (3 - 2 * share)
}
