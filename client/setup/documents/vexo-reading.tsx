/*
 * Asks whether AI may read the uploads, and records the answer. The consent is loaded first, with
 * NotLoaded in its place until then. Yes allows the providers on screen where that is still needed
 * and then answers 'done'; no answers 'dont' and leaves the consent as it was.
 */
import { Sparkles } from 'lucide-react'
import type { ReactNode } from 'react'
import type { VexoConsent } from '../../../model/assistant/consent'
import { allowProviders, providerNames } from '../../assistant'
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
  const isBusy = busy || Boolean(allowing)
  // 'done' is sent only if step gives back something truthy, so the question isn't answered before
  // the consent is dealt with.
  const allow = async () => {
    const isAllowed = await step('allow', async () => {
      // With the consent already given, or no provider to allow, there is nothing to send and the
      // answer follows directly.
      if (!isMissing(consent)) return
      // The ids come from the consent on screen, so only providers that the person could read
      // about are sent.
      const next = await allowProviders(consent.providers.map(({ id }) => id))
      // Set before the check below, so that the text already names the new providers when the
      // error asks to read who they are.
      setData(next)
      raise('vkx:vexo-consent', next)
      // nobody allows providers that they weren't shown
      if (isMissing(next))
        throw new Error('Your company changed its AI providers just now. Read who they are.')
    })
    if (isAllowed) await answer('done')
  }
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
      <p className="text-compact text-muted">{whereItGoes(consent)}</p>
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

/**
 * An empty provider list is never missing, whatever the status. One provider with a status other
 * than 'allowed' is.
 */
const isMissing = ({ status, providers }: VexoConsent) => providers.length > 0 && status !== 'allowed'

const whereItGoes = ({ providers }: VexoConsent) =>
  providers.length
    ? `What Vexo reads goes to ${providerNames(providers)}. You can withdraw this any time in Settings › My account.`
    : 'Your company uses no AI provider now, so nothing leaves VexoKX. Vexo asks you before that changes.'

const Told = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="rounded-lg border border-line px-4 py-3.5 text-sm">
    <h3 className="font-medium">{title}</h3>
    <p className="mt-1 text-compact text-muted">{children}</p>
  </section>
)
