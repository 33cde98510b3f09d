/*
 * Encrypts a text with AES-256-GCM into one base64 string and opens it again. Both functions rely
 * on the same byte layout: 12 of nonce, 16 of tag, then the body.
 */
import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto'

/** A text that only the company's own key opens. */
export interface Sealed {
  sealed: string
}

export function seal(key: Buffer, text: string): Sealed {
  const iv = randomBytes(12)
  const cipher = createCipheriv('aes-256-gcm', key, iv)
  const body = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()])
  return { sealed: Buffer.concat([iv, cipher.getAuthTag(), body]).toString('base64') }
}

export function unseal(key: Buffer, { sealed }: Sealed) {
  const bytes = Buffer.from(sealed, 'base64')
  const decipher = createDecipheriv('aes-256-gcm', key, bytes.subarray(0, 12))
  decipher.setAuthTag(bytes.subarray(12, 28))
  // final() throws if the key or any byte differs, so altered text is not returned.
  return Buffer.concat([decipher.update(bytes.subarray(28)), decipher.final()]).toString('utf8')
}
