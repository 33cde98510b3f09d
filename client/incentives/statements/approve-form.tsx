import { toast } from 'sonner'
import { periodText } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { plural, pluralWord } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { DetailList } from '../../ui/form/detail-list'
import { DialogForm } from '../../ui/form/dialog-form'
import { useSaving } from '../../ui/form/use-saving'
import { NoteBox } from '../../ui/note-box'
import { Taka } from '../taka'
import type { MonthStepProps } from './month-step'

export function ApproveForm({ month: { month, people, total }, onClose, onDone }: MonthStepProps) {
  const saving = useSaving()
  const questions = sumOf(people, ({ openQuestions }) => openQuestions)
  const approve = () =>
    saving.save(
      () => rpc('inc.approve', month),
      approved => {
        onClose()
        onDone(approved)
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
          ['People', people.length],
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
