/** The 8 × 8 ordered-dither matrix: values 0 to 63, each pair of bits of x and y choosing a quarter of a quarter. */
export function bayer(x: number, y: number) {
  let value = 0
  for (let bit = 0; bit < 3; bit++) {
    const [a, b] = [(x >> bit) & 1, (y >> bit) & 1]
    value = value * 4 + 2 * (a ^ b) + b
  }
  return value
}
