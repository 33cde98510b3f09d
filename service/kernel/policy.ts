/** What the app's pages may load. Pictures may come from anywhere secure, as records link to them. */
export const contentPolicy = (tiles?: string) =>
  Object.entries({
    'default-src': "'self'",
    'script-src': "'self'",
    'style-src': "'self' 'unsafe-inline'",
    'font-src': "'self' data:",
    'img-src': "'self' data: blob: https:",
    'media-src': "'self' data: blob:",
    // videos of courses
    'frame-src': "'self' data: blob: https://www.youtube-nocookie.com",
    'connect-src': `'self' data: blob:${tiles ? ` ${new URL(tiles).origin}` : ''}`,
    'worker-src': "'self' blob:",
    'object-src': "'none'",
    'base-uri': "'self'",
    'form-action': "'self'",
    'frame-ancestors': "'self'",
  })
    .map(([what, from]) => `${what} ${from}`)
    .join('; ')
