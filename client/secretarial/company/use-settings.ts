import { toast } from 'sonner'
import type { BookSettings } from '../../../model/secretarial/book'
import { rpc } from '../../core/rpc'
import { errorMessage } from '../../ui/form/error-message'
import { useBook } from '../use-book'

/** What the Articles, the bank and the company's older papers say, each saved as soon as it's entered. */
export function useSettings() {
  const { view, reload, putSettings } = useBook()
  const save = async (change: Partial<BookSettings>) => {
    // the next field may build on this one before the book is read again
    putSettings(change)
    await rpc('cosec.settings.save', change).catch(error => toast.error(errorMessage(error)))
    await reload()
  }
  return { settings: view.s, save }
}
