import type { Events } from '../../../model/events'
import { Documents, isInBooks, MONEY_KINDS, takeForBooks } from '../../documents'
import type { ChangeCall } from '../../kernel/call'
import { booksOf } from '../books'

/** A bill is Money's as soon as it is filed, whoever sent it; what turns out to be something else isn't. */
export function sortFiledPaper(call: ChangeCall, { document }: Events['document.filed']) {
  if (booksOf.get(call).state === 'off') return
  const { type, personId, module, access } = call.records(Documents).need(document)
  if (!personId && MONEY_KINDS.includes(type) && access !== 'everyone') takeForBooks(call, document)
  else if (module === 'accounting' && !isInBooks(call, document))
    call.records(Documents).change(document, { module: 'hub' })
}

/** What was filed before the books began, or before bills were Money's. */
export function takeFiledPapers(call: ChangeCall) {
  if (booksOf.get(call).state === 'off') return
  const filed = { module: 'hub', personId: '', status: { in: ['filed', 'archived'] } }
  for (const { id } of call.records(Documents).find({ ...filed, type: { in: MONEY_KINDS } }))
    takeForBooks(call, id)
}
