/*
 * Confirms the approval of a month, showing how many people earned and the total. Saving sends the
 * month with that total, and the month that comes back goes to `onDone`. Open questions are
 * pointed out but don't hold the approval up.
 */
import { toast } from 'sonner'
import { periodText } from '../../../model/dates'
import { hasEarned } from '../../../model/incentives/statement'
import { formatTaka } from '../../../model/money-text'
import { plural, pluralWord } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { DetailList } from '../../ui/form/detail-list'
import { DialogForm } from '../../ui/form/dialog-form'
import { useSaving } from '../../ui/form/use-saving'
import { NoteBox } from '../../ui/note-box'
import { Taka } from '../taka'
import type { MonthStepProps } from './month-step'
import { openQuestionsOf } from './open-questions'

export function ApproveForm({ month: shown, onClose, onDone }: MonthStepProps) {
  const { month, people, total } = shown
  const saving = useSaving()
  const questions = openQuestionsOf(shown)
  // The total sent is the same value the button and the list show, so the call states the sum that
  // was agreed to.
  const approve = () =>
    saving.save(
      () => rpc('inc.approve', month, total),
      locked => {
        // All of this waits for the reply: the form closes, the page gets the locked month, and
        // then the success message appears.
        onClose()
        onDone(locked)
        toast.success(`${periodText(month)} approved. Everyone was told their total.`)
      },
    )
  return (
    <DialogForm
      {...saving}
      label={`Approve ${formatTaka(total)}`}
      busyLabel="Approving…"
      onSave={approve}
      onClose={onClose}
    >
      <DetailList
        rows={[
          ['People', people.filter(hasEarned).length],
          ['Total', <Taka key="total" amount={total} className="font-semibold" />],
        ]}
      />
      {questions > 0 && (
        <NoteBox>
          {plural(questions, 'question')} {pluralWord(questions, 'is', 'are')} still open for this month. You
          can still approve; answers will adjust next month.
        </NoteBox>
      )}
    </DialogForm>
  )
}
