import { sumOf } from '../../../model/numbers'

/** From -1 to 1: how far two values rise together. 0 where one of them never changes. */
export function correlationOf(pairs: [number, number][]) {
  const [meanX, meanY] = [0, 1].map(at => sumOf(pairs, pair => pair[at] ?? 0) / pairs.length) as [
    number,
    number,
  ]
  const apart = pairs.map(([x, y]) => [x - meanX, y - meanY] as const)
  const spread = Math.sqrt(sumOf(apart, ([x]) => x * x) * sumOf(apart, ([, y]) => y * y))
  return spread ? sumOf(apart, ([x, y]) => x * y) / spread : 0
}
