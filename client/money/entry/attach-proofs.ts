import { saveWithFile } from '../../core/files'
import { rpc } from '../../core/rpc'
import { errorMessage } from '../../ui/form/error-message'
import type { ProofItem } from './proof-item'

/** One after another; what can't be attached stops neither the others nor the entry. Answers what went wrong. */
export async function attachProofs(entry: string, items: ProofItem[]) {
  const failed: string[] = []
  for (const item of items) {
    const { kind, name } = item
    try {
      if ('doc_id' in item) await rpc('acc.entry.attach', entry, { kind, doc_id: item.doc_id })
      else await saveWithFile(item.file, file => rpc('acc.entry.attach', entry, { kind, ...file }))
    } catch (error) {
      failed.push(`${name}: ${errorMessage(error)}`)
    }
  }
  return failed
}
