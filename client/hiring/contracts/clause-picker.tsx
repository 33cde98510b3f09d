/*
 * Lists the library's ready clauses under their topics and puts the tapped one into the contract
 * text. The clause's rich content goes straight to the shared editor, then a toast confirms it and
 * the caller hears of it through onInserted. The buttons are disabled while the contract can't be
 * changed.
 */
import { toast } from 'sonner'
import { groupBy } from '../../../model/group-by'
import { withFieldLabels } from '../../../model/hiring/contract-fields'
import type { ContractClause } from '../../../model/hiring/contracts'
import type { ToolProps } from './tool-props'

/** Ready texts, to put where the cursor is. */
export function ClausePicker({ editing: { canChange }, library, editor, onInserted }: ToolProps) {
  const insert = ({ doc }: ContractClause) => {
    // The editor is undefined until the text field has reported itself ready. Without it, or with
    // an empty clause, nothing happens, so no toast claims an insertion.
    if (!editor || !doc.content?.length) return
    // The tap took focus to the button, so focus() brings it back before inserting. Selected text
    // is replaced by the clause.
    editor.chain().focus().insertContent(doc.content).run()
    toast.success('Clause added where the cursor was')
    onInserted()
  }
  return (
    <>
      <p className="text-compact text-muted">
        Ready clauses in plain, Bangladesh-law-aware English. Tap one to add it where the cursor is, then
        change any word.
      </p>
      {[...groupBy(library.clauses, ({ topic }) => topic)].map(([topic, clauses]) => (
        <section key={topic}>
          <h3 className="mb-1 font-medium text-compact text-muted">{topic}</h3>
          <ul className="grid gap-1">
            {clauses.map(clause => (
              <li key={clause.id}>
                <button
                  type="button"
                  disabled={!canChange}
                  onClick={() => insert(clause)}
                  className="no-hit w-full rounded-md px-3 py-2 text-left transition-colors enabled:hover:bg-hover disabled:opacity-60"
                >
                  <span className="block font-medium text-sm">{clause.t}</span>
                  <span className="line-clamp-2 text-compact text-muted">
                    {withFieldLabels(clause.markdown)}
                  </span>
                </button>
              </li>
            ))}
          </ul>
        </section>
      ))}
    </>
  )
}
