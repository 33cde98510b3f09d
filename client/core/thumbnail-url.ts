/** Where the service gives a smaller copy of a picture, for these widths; other links stay as they are. */
export const thumbnailUrl = (link: string, width: 480 | 960) =>
  /\/f\/[^?]+\?/.test(link) ? `${link}&w=${width}` : link
