import { letterBody } from '../letters/letter-body'
import type { Paper } from '../papers/paper'
import type { BookView } from './book-view'
import { paperToDoc } from './paper-doc'
import { paperPage } from './paper-page'
import { REGISTERS, type RegisterKey, registerText } from './registers'

/** A register to print, or to file under a reference, as it reads on the day of the view. */
export const registerPaper = (view: BookView, key: RegisterKey, ref = ''): Paper =>
  paperPage({
    title: REGISTERS.find(register => register.key === key)?.name,
    view,
    ref,
    date: view.today,
    body: letterBody(paperToDoc(registerText(view, key, view.today))).blocks,
    layout: { sign: { kind: 'none' } },
    seal: false,
  })
