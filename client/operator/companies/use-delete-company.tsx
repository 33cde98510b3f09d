/*
 * Asks for the company's name before deleting it, then calls the server and has the lists read
 * again. The remove function fills the confirm dialog for one company, and the caller must draw
 * the returned dialog. The typed text is checked when the delete is confirmed, not while typing.
 */
import { useRef } from 'react'
import { toast } from 'sonner'
import type { OpsCompany } from '../../../model/operator/methods'
import { inOneLine, plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { focusAfterRemove } from '../../ui/focus-restore'
import { Field } from '../../ui/form/field'
import { Input } from '../../ui/input'
import { useConfirmDelete } from '../../ui/use-confirm-step'
import { opsDateTime } from '../formats'

/** Deletes a company for good, once its exact name was typed. */
export function useDeleteCompany(reload: () => Promise<unknown>) {
  const { ask, dialog } = useConfirmDelete()
  // A ref and not state: the run function is created when the dialog is asked for, and would go on
  // seeing the state value of that moment. The ref gives it the latest text.
  const typed = useRef('')
  const remove = ({ id, people, created, ownerEmail, ...company }: OpsCompany) => {
    // The same one-line form is shown, compared and named in the messages, since a name with a
    // line break couldn't be typed into a one-line input.
    const name = inOneLine(company.name)
    // Each dialog starts empty, so a name typed for an earlier company can't count for this one.
    typed.current = ''
    ask({
      title: `Delete ${name}?`,
      body: (
        <>
          <p className="mb-3 text-foreground">
            {[plural(people, 'person', 'people'), `started ${opsDateTime(created)}`, ownerEmail]
              .filter(Boolean)
              .join(' · ')}
          </p>
          Everything in it goes: people, leads, compliance, payroll, files and history. This can't be undone.
          Its owners are emailed.
          <div className="mt-4 text-foreground">
            <Field
              label={
                <>
                  Type <strong>{name}</strong> to confirm
                </>
              }
            >
              <Input
                autoComplete="off"
                spellCheck={false}
                onChange={event => {
                  typed.current = event.target.value
                }}
              />
            </Field>
          </div>
        </>
      ),
      kept: "Backups older than today keep a copy for 14 days. The delete is noted in Belvane's own history.",
      action: 'Delete company',
      async run() {
        // The match is exact, with case and spaces: "acme ltd" doesn't confirm "Acme Ltd".
        // Throwing stops the run before anything is sent.
        if (typed.current !== name) throw new Error(`Type the company's exact name: ${name}`)
        focusAfterRemove(id)
        // Sends the typed text along with the id, so the server gets both.
        await rpc('ops.company.delete', id, typed.current)
      },
      // The success message doesn't wait for the reload.
      onDone() {
        toast.success(`${name} and all its data deleted`)
        void reload()
      },
    })
  }
  return { remove, dialog }
}
