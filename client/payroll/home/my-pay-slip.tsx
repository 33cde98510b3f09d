import { monthYear } from '../../../model/dates'
import { useApp } from '../../core/app-context'
import { openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { MetricCard } from '../../ui/metric-card'

/** On Home: the newest pay slip, one tap away. Who never got one sees no card. */
export function MyPaySlipCard() {
  const { go } = useApp()
  const { busy, step } = useStep()
  const { data: slip } = useLoaded(() => rpc('payroll.slip.mine'), [], {
    seenAs: 'my-pay-slip',
    persist: true,
  })
  if (!slip) return null
  const open = () => step('open', async () => openFileData(await rpc('documents.open', slip.id)))
  return (
    <MetricCard
      title="My pay slip"
      link="All of them"
      to={() => go('people.records', { folder: 'payslips' })}
      headline={monthYear(slip.month)}
    >
      <Button className="w-full" disabled={Boolean(busy)} onClick={open}>
        {busy ? 'Opening…' : 'Open'}
      </Button>
    </MetricCard>
  )
}
