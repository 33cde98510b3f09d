import { Sparkles } from 'lucide-react'
import type { ReactNode } from 'react'
import { allowProviders, providerNames, shownProviders } from '../../assistant'
import { raise } from '../../core/app-events'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { NotLoaded } from '../../ui/not-loaded'
import type { StepProps } from '../flow/step-props'

export function VexoReading({ busy, answer }: StepProps) {
  const { data: consent, error, reload, setData } = useLoaded(() => rpc('vexo.consent'), [], { live: false })
  const { busy: allowing, step } = useStep()
  if (!consent) return <NotLoaded error={error} retry={reload} rows={3} compact />
  const providers = shownProviders(consent)
  const allow = async () => {
    let isAllowed = consent.status === 'allowed'
    await step('allow', async () => {
      if (isAllowed) return
      const next = await allowProviders(providers.map(({ id }) => id))
      setData(next)
      raise('vkx:vexo-consent', next)
      isAllowed = next.status === 'allowed'
      if (!isAllowed)
        throw new Error('The providers changed meanwhile. Read who they are now, and allow them again.')
    })
    if (isAllowed) await answer('done')
  }
  const isBusy = busy || Boolean(allowing)
  return (
    <>
      <div className="grid gap-3 sm:grid-cols-2">
        <Told title="What Vexo does">
          Reads each upload to name it, file it on the right shelf and pick out dates and numbers. You approve
          every change.
        </Told>
        <Told title="What it never reads">
          Bank papers, IDs, payroll, medical and HR files never go to AI. Without AI, rules still sort by name
          and words.
        </Told>
      </div>
      <p className="text-compact text-muted">
        Your company uses {providerNames(providers)}. You can withdraw this any time in Settings › My account.
      </p>
      <div className="flex flex-wrap gap-2">
        <Button size="lg" className="max-sm:w-full" disabled={isBusy} onClick={allow}>
          <Sparkles aria-hidden="true" />
          Yes, let Vexo read and sort
        </Button>
        <Button
          size="lg"
          variant="outline"
          className="max-sm:w-full"
          disabled={isBusy}
          onClick={() => answer('dont')}
        >
          No, sort by rules only
        </Button>
      </div>
    </>
  )
}

const Told = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="rounded-lg border border-line px-4 py-3.5 text-sm">
    <h3 className="font-medium">{title}</h3>
    <p className="mt-1 text-compact text-muted">{children}</p>
  </section>
)
