/** The columns of the cards on Home, so that no row is left half empty. */
export function homeGridColumns(cards: number) {
  if (cards < 2) return 'grid-cols-1'
  if (cards === 2) return 'grid-cols-1 md:grid-cols-2'
  if (cards === 4) return 'grid-cols-1 md:grid-cols-2 2xl:grid-cols-4'
  if (cards === 5) return 'grid-cols-1 md:grid-cols-2 xl:grid-cols-6'
  return 'grid-cols-1 md:grid-cols-2 xl:grid-cols-3'
}

/** How many of them one card takes. */
export function homeGridSpan(cards: number, index: number) {
  const isLast = index === cards - 1
  if (cards === 5 && index < 3) return 'xl:col-span-2'
  if (cards === 5) return isLast ? 'md:col-span-2 xl:col-span-3' : 'xl:col-span-3'
  return isLast && cards > 2 && cards % 2 === 1 ? 'md:col-span-2 xl:col-span-1' : ''
}
