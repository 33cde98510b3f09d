/** What the service wrote into the page, for as long as nobody has gone on to another. */
export function writtenAnswer(): unknown {
  if (!isWrittenPage()) return undefined
  return JSON.parse(document.getElementById('written')?.textContent || 'null') ?? undefined
}

/** Whether this is drawn for a page that arrives with its text, or in the place of that text. */
export const isWrittenPage = () =>
  typeof document === 'undefined' || 'apWritten' in document.documentElement.dataset

export function leaveWrittenPage() {
  delete document.documentElement.dataset.apWritten
}
