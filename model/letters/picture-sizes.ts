const KB = 1024

/** What a picture on the company's papers may have at most, in bytes. */
export const PICTURE_BYTES = 1024 * KB
export const SIGNATURE_BYTES = 512 * KB

export const tooLargeText = (most: number) =>
  `That picture is over ${most < 1024 * KB ? `${most / KB} KB` : `${most / KB / KB} MB`}. Save it smaller and try again.`
