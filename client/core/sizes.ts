const KB = 1024
const MB = 1024 * KB

/** "340 KB", "1.0 MB" */
export const sizeText = (bytes = 0) => (bytes >= MB ? `${(bytes / MB).toFixed(1)} MB` : kilobytes(bytes))

/** The same, but exactly one megabyte still reads "1024 KB". */
export const sizeTextStrict = (bytes = 0) => (bytes === MB ? kilobytes(bytes) : sizeText(bytes))

/** "1 MB", "1.5 MB"; nothing for an unknown size */
export const fileSizeText = (bytes?: number) => (bytes ? sizeText(bytes).replace('.0', '') : '')

/** Of an app package, in the decimal megabytes that app stores show. */
export const packageSizeText = (bytes?: number) => (bytes ? `${(bytes / 1_000_000).toFixed(1)} MB` : '')

const kilobytes = (bytes: number) => `${Math.max(1, Math.round(bytes / KB))} KB`
