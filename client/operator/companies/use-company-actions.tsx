/*
 * Gives the company list and the company panel one set of operator actions. Approve and reactivate
 * start at once; reject and suspend first ask for an optional note; remove comes from
 * useDeleteCompany with a confirm step of its own. Apart from remove, they all go through run,
 * which marks the company busy, calls the server, tells the operator and reads the lists again.
 * The caller must draw dialogs somewhere, or the questions have no place to appear.
 */
import { type ReactNode, useState } from 'react'
import { toast } from 'sonner'
import { LONGEST_NOTE, type OpsCompany } from '../../../model/operator/methods'
import { rpc } from '../../core/rpc'
import { focusAfterRemove } from '../../ui/focus-restore'
import { useConfirmWithReason } from '../../ui/use-confirm-step'
import { opsErrorText } from '../formats'
import { useDeleteCompany } from './use-delete-company'

export interface CompanyActions {
  approve(company: OpsCompany): void
  reject(company: OpsCompany): void
  suspend(company: OpsCompany): void
  reactivate(company: OpsCompany): void
  /**
   * Doesn't set busy, since deleting doesn't pass through run.
   */
  remove(company: OpsCompany): void
  /** the company on which something is being done; empty for none */
  busy: string
  dialogs: ReactNode
}

/** What operators do with a company; `reload` reads the lists again. */
export function useCompanyActions(reload: () => Promise<unknown>): CompanyActions {
  const [busy, setBusy] = useState('')
  const { ask: askWhy, dialog: whyDialog } = useConfirmWithReason()
  const { remove, dialog: deleteDialog } = useDeleteCompany(reload)

  // Errors are passed on to whoever called, because they are shown in different places: runAtOnce
  // makes a toast of them, while the note dialogs get the promise itself.
  async function run({ id }: OpsCompany, work: () => Promise<unknown>, done: string) {
    setBusy(id)
    // once it is decided on, it no longer waits in the queue
    focusAfterRemove(id)
    try {
      await work()
      toast.success(done)
      // Waited for, so the company stays busy until the lists show its new state. If the work
      // fails, neither the message nor the reload happens.
      await reload()
    } finally {
      // Runs after a failure too; otherwise the spinner would stay and the panel's buttons would
      // remain disabled.
      setBusy('')
    }
  }
  // For actions without a dialog. Nobody waits for their promise, so a failure has to be caught
  // here.
  const runAtOnce = (...order: Parameters<typeof run>) => {
    void run(...order).catch(error => toast.error(opsErrorText(error)))
  }

  return {
    busy,
    remove,
    approve: company =>
      runAtOnce(
        company,
        () => rpc('ops.company.approve', company.id),
        `${company.name} approved. The owner has been emailed.`,
      ),
    reactivate: company =>
      runAtOnce(
        company,
        () => rpc('ops.company.reactivate', company.id),
        `${company.name} is switched back on.`,
      ),
    reject: company =>
      askWhy({
        title: `Reject ${company.name}?`,
        body: "The company is closed and its owner can't sign in. We email them, with your note if you write one.",
        needReason: false,
        longest: LONGEST_NOTE,
        reasonLabel: 'Note for the owner (optional)',
        placeholder: "e.g. We couldn't find your business online.",
        action: 'Reject and email the owner',
        // Returns the promise of run, which lets the dialog follow the work and learn of a
        // failure.
        run: note =>
          run(
            company,
            () => rpc('ops.company.reject', company.id, note),
            `${company.name} rejected. The owner has been emailed.`,
          ),
      }),
    suspend: company =>
      askWhy({
        title: `Pause ${company.name}?`,
        body: 'Nobody at the company can use VexoKX until you switch it back on. Nothing is deleted.',
        needReason: false,
        longest: LONGEST_NOTE,
        reasonLabel: 'Why (only Belvane sees this)',
        placeholder: 'e.g. Their bill has been open for three months.',
        action: 'Pause company',
        run: note =>
          run(company, () => rpc('ops.company.suspend', company.id, note), `${company.name} is paused.`),
      }),
    dialogs: (
      <>
        {whyDialog}
        {deleteDialog}
      </>
    ),
  }
}

/** That of those who run VexoKX stays. */
export const canDelete = ({ own, name }: OpsCompany) => !own && name.trim().toLowerCase() !== 'belvane'
