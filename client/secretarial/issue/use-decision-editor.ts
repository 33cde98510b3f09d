import { useMemo, useState } from 'react'
import type { BookPerson, CompanyBook, MeetingRecord } from '../../../model/secretarial/book'
import { issuePack } from '../../../model/secretarial/issue/pack'
import { useApp } from '../../core/app-context'
import type { DecisionStart, EditorProps } from '../late-editors'
import { beginDraft, type DecisionDraft, type DraftItem, issueDraftOf, newItem } from './decision-draft'

export type DecisionEditing = ReturnType<typeof useDecisionEditor>

/** What is being decided, and the papers that come of it. */
export function useDecisionEditor(
  { book: latest, start, today, onPerson, onDone }: EditorProps<DecisionStart>,
  isSent: boolean,
) {
  const { user } = useApp()
  const [begun] = useState(() => beginDraft(start, today))
  const [draft, setDraft] = useState(begun)
  const [sent, setSent] = useState<{ book: CompanyBook; draft: DecisionDraft }>()
  // the latest may hold what was sent already: sent again, it has to be the same,
  // and its notice is for those who were called, not for whoever it appointed
  const book = isSent && sent?.draft === draft ? sent.book : latest
  // follows the settings until somebody says otherwise
  const [ownSeal, setSeal] = useState<boolean>()
  const seal = Boolean(book.seal) && (ownSeal ?? book.settings.seal)
  const pack = useMemo(
    () => issuePack(book, issueDraftOf(draft, book, today), { today, me: user.id, seal }),
    [book, draft, today, user.id, seal],
  )
  const change = (part: Partial<DecisionDraft>) => setDraft(was => ({ ...was, ...part }))
  const changeItems = (next: (items: DraftItem[]) => DraftItem[]) =>
    setDraft(was => ({ ...was, items: next(was.items) }))
  return {
    today,
    draft,
    isChanged: draft !== begun,
    change,
    changeMeeting: (part: MeetingRecord) =>
      setDraft(was => ({ ...was, meeting: { ...was.meeting, ...part } })),
    addItem(key: string) {
      const item = newItem(key)
      changeItems(items => [...items, item])
      return item.uid
    },
    changeItem: (uid: string, part: Partial<DraftItem>) =>
      changeItems(items => items.map(item => (item.uid === uid ? { ...item, ...part } : item))),
    removeItem: (uid: string) => changeItems(items => items.filter(item => item.uid !== uid)),
    /** until it's known whether what is sent now counts */
    holdBook: () => setSent({ book, draft }),
    seal,
    setSeal,
    pack,
    /** the book on the day of the decision */
    view: pack.context.C,
    onPerson: (person: BookPerson) => onPerson(person),
    reload: onDone,
  }
}
