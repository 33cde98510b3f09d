/**
 * The pictures that a paste or a drop brings. Spreadsheets and Word send a picture of the copied cells along with their
 * text: there the text is what is meant.
 */
export function pictureFilesOf(data: DataTransfer | null) {
  const files = [...(data?.files ?? [])].filter(({ type }) => type.startsWith('image/'))
  return files.length && hasWords(data?.getData('text/html')) ? [] : files
}

const hasWords = (html = '') =>
  Boolean(new DOMParser().parseFromString(html, 'text/html').body.textContent?.trim())
