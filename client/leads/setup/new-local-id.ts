/** For what the company adds itself: a letter that tells its sort, and eight by chance. */
export const newLocalId = (sort: 'c' | 'p') =>
  sort + [...crypto.getRandomValues(new Uint8Array(8))].map(byte => (byte % 36).toString(36)).join('')
