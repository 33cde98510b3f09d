/** What the service wrote into the page, for as long as nobody has gone on to another. */
export function writtenAnswer(): unknown {
  const { dataset } = document.documentElement
  if (dataset.apWritten === undefined) return undefined
  return JSON.parse(document.getElementById('written')?.textContent || 'null') ?? undefined
}

export function leaveWrittenPage() {
  delete document.documentElement.dataset.apWritten
}
