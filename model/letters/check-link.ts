import { linkAddress } from '../outside-links'

/** The page that tells whoever was shown a letter whether it is genuine and still stands. */
export const checkLink = (origin: string, code: string) => linkAddress(origin, 'letter-check', code)

/** What previews carry: its page says that there is no such letter. */
export const SAMPLE_CODE = 'SAMPLECODE'
