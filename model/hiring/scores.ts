/** A score of a hundred on the scale of the rubric: "4.2"; "–" without one. */
export const scoreOutOfFive = (score?: number | null) =>
  score == null ? '–' : (Math.round(score / 2) / 10).toFixed(1)

/** By which lists of applicants are narrowed; both ends count. */
export const SCORE_BANDS = [
  { id: 'any', label: 'Any' },
  { id: '80', label: '80 and up', scores: [80, 100] },
  { id: '60', label: '60–79', scores: [60, 79.99] },
  { id: '40', label: '40–59', scores: [40, 59.99] },
  { id: '0', label: 'Under 40', scores: [0, 39.99] },
] as const

export const scoreBandRange = (id: string) => {
  const band = SCORE_BANDS.find(one => one.id === id)
  return band && 'scores' in band ? band.scores : undefined
}
