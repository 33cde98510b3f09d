import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'

let known = ''

/** Tells builds apart: what one has worked out and kept, the next may work out in another way. */
export function thisBuild() {
  // all of the service that works on data is bundled into the file that holds this line
  known ||= createHash('sha256')
    .update(readFileSync(new URL(import.meta.url)))
    .digest('hex')
  return known
}
