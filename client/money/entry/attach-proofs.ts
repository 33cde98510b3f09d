import { toast } from 'sonner'
import { saveWithFile } from '../../core/files'
import { rpc } from '../../core/rpc'
import { errorMessage } from '../../ui/form/error-message'
import type { ProofItem } from './proof-item'

/** One after another; what can't be attached stops neither the others nor the entry. Says so, and answers how many were. */
export async function attachProofs(entry: string, items: ProofItem[]) {
  let [attached, ready] = [0, 0]
  for (const item of items) {
    const { kind, name } = item
    try {
      const { compliance } =
        'doc_id' in item
          ? await rpc('acc.entry.attach', entry, { kind, doc_id: item.doc_id })
          : await saveWithFile(item.file, file => rpc('acc.entry.attach', entry, { kind, ...file }))
      attached++
      ready = Math.max(ready, compliance)
    } catch (error) {
      toast.error(`${name}: ${errorMessage(error)}`)
    }
  }
  if (ready)
    toast.info('A Compliance task is ready to tick with this challan: approve it in Sort with Vexo.', {
      duration: 10_000,
    })
  return attached
}
