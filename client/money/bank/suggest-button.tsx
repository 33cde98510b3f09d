/*
 * Sends the bank lines that have no suggestion yet to the server and has the caller refresh its
 * list afterwards. The button is disabled when the model may not be used, when nothing is left to
 * explain, or while a request runs.
 */
import { toast } from 'sonner'
import type { BankLine, ReviewInbox } from '../../../model/money/bank-review'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { InfoTip } from '../../ui/info-tip'
import { Spinner } from '../../ui/spinner'
import { VexoMark } from '../../ui/vexo-mark'

/**
 * The most lines that go out with one press: of 120 unexplained lines the first 50 are sent and 70
 * are left.
 */
const AT_ONCE = 50

interface SuggestButtonProps extends Pick<ReviewInbox, 'vexo'> {
  lines: BankLine[]
  onDone(): Promise<void>
}

/** Has a model read what nothing else explains; where none may, it says why. */
export function SuggestButton({ lines, vexo, onDone }: SuggestButtonProps) {
  const { busy, step } = useStep()
  const unexplained = lines.filter(({ suggestion }) => !suggestion).map(({ id }) => id)
  const suggest = () =>
    step('suggest', async () => {
      const { suggested } = await rpc('acc.suggest.categorise', unexplained.slice(0, AT_ONCE))
      toast.success(`Vexo suggested ${suggested}`)
      // Awaited inside the step, so the button stays busy until the refresh ends and a quick
      // second press can't send the same lines.
      await onDone()
    })
  return (
    <span data-tour="review-vexo" className="flex items-center">
      <Button
        size="sm"
        variant="outline"
        disabled={!vexo.ok || !unexplained.length || Boolean(busy)}
        onClick={suggest}
      >
        {busy ? <Spinner /> : <VexoMark size={14} />}
        {translate('money.bank.askVexo')}
      </Button>
      {vexo.why && <InfoTip>{vexo.why}</InfoTip>}
    </span>
  )
}
