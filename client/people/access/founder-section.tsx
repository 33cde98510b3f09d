/*
 * Lets the founder pass that place on from another owner's sheet. It starts as a button, which
 * opens a small form where the person's name must be typed before the hand-over can be submitted.
 * The typed text drives both the view and the check, and goes along with the call.
 */
import { Crown } from 'lucide-react'
import { useState } from 'react'
import { firstName } from '../../../model/names'
import { normText } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import type { PersonSectionProps } from './person-section-props'
import { SheetSection } from './sheet-section'

/** The founder can hand their place to another owner, whose name they type. */
export function FounderSection({ person, board, busy, save }: PersonSectionProps) {
  const { id, name, role, you, signIn } = person
  // Undefined shows the button; an empty string shows the form with nothing typed yet. The two
  // must stay apart.
  const [typed, setTyped] = useState<string>()
  // Looks for the viewer's own record, not that of the person on the sheet.
  const isFounder = board.people.some(one => one.you && one.founder)
  // Stays below useState, because hooks must run on every render. It shows only for another owner
  // whose sign-in is on.
  if (!isFounder || you || role !== 'owner' || !signIn) return null

  const close = () => setTyped(undefined)
  // The form closes once the awaited save resolves; until then the typed name stays.
  const handOver = async (text: string) => {
    await save(person, `${firstName(name)} is now the founder.`, () =>
      rpc('people.founder.handover', id, text),
    )
    close()
  }
  return (
    <SheetSection
      title="Founder"
      help="The founder is the one owner nobody can demote, switch off or remove. You'd stay an owner."
    >
      {typed === undefined ? (
        <Button variant="outline" className="h-9 w-fit" disabled={busy} onClick={() => setTyped('')}>
          <Crown />
          Make {firstName(name)} the founder
        </Button>
      ) : (
        <form
          className="grid gap-3 rounded-lg border border-line p-3"
          onSubmit={event => {
            event.preventDefault()
            void handOver(typed)
          }}
        >
          <Field label={`Type ${name} to confirm`}>
            <FormInput autoFocus autoComplete="off" spellCheck={false} value={typed} onChange={setTyped} />
          </Field>
          <div className="flex flex-wrap justify-end gap-2">
            <Button variant="ghost" onClick={close}>
              Cancel
            </Button>
            <Button type="submit" disabled={busy || normText(typed) !== normText(name)}>
              Hand over the founder role
            </Button>
          </div>
        </form>
      )}
    </SheetSection>
  )
}
