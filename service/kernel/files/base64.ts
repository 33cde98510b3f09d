import { refuse } from '../refusal'

/** The bytes of a base64 text or a data URL; refused when anything else is among it. */
export function decodeBase64(text: string) {
  const body = text.startsWith('data:') ? text.slice(text.indexOf(',') + 1) : text
  const bytes = Buffer.from(body, 'base64')
  // Decoding passes over what isn't base64, which would damage the file without a word.
  const whole = Math.floor((body.replace(/={1,2}$/, '').length * 3) / 4)
  return bytes.length === whole ? bytes : refuse('This file arrived damaged. Send it again.')
}
