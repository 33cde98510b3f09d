import { once } from 'node:events'
import { rewriteCompanies } from './kernel/rewrite'

/** A process that is ended when it is in somebody's way. */
const [, , data = ''] = process.argv
await rewriteCompanies(data, async company => {
  process.send?.(company)
  const [mayBegin] = await once(process, 'message')
  return mayBegin
})
process.disconnect()
