/*
 * Shows whether a person lets the assistant use their data, and lets them allow or withdraw it.
 * The hook at the end reads the consent on mount and holds it; the row turns it into a badge, a
 * text and one button. Allowing goes through the dialog first, while withdrawing is sent at once.
 * Each change that succeeds replaces the held consent and is announced to the rest of the app as
 * 'vkx:vexo-consent'.
 */
import { ShieldCheck } from 'lucide-react'
import { useEffect, useState } from 'react'
import { toast } from 'sonner'
import type { VexoConsent } from '../../../model/assistant/consent'
import { dayOfMoment, dayText, parseIsoDate } from '../../../model/dates'
import { raise } from '../../core/app-events'
import { errorOrRetry } from '../../core/error-texts'
import { getViewAs } from '../../core/identity'
import { rpc } from '../../core/rpc'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { Row } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { allowProviders, providerNames } from './consent-calls'
import { PrivacyLink, VexoConsentDialog } from './vexo-consent-dialog'

/** Where people see whether the assistant may use what is theirs, and change it. */
export function VexoConsentRow({ className }: { className?: string }) {
  const { consent, hasFailed, busy, read, allow, withdraw } = useOwnConsent()
  const [asking, setAsking] = useState(false)
  // Only 'allowed' counts as a yes; 'none' and 'changed' both get the "Not allowed" badge and a
  // button that opens the dialog. That button is disabled while `getViewAs` gives a value.
  const isAllowed = consent?.status === 'allowed'
  return (
    <Row data-ai-consent={consent?.status ?? ''} className={mergeClasses('max-sm:flex-wrap', className)}>
      <ShieldCheck className="size-5 shrink-0 text-muted max-sm:hidden" aria-hidden="true" />
      <div className="min-w-0 grow basis-full sm:basis-60">
        <p className="flex flex-wrap items-center gap-2 font-medium">
          Let Vexo use my details
          {consent && (
            <Badge tone={isAllowed ? 'good' : 'neutral'}>{isAllowed ? 'Allowed' : 'Not allowed'}</Badge>
          )}
        </p>
        <p className="text-compact text-muted">
          {consent ? (
            consentText(consent)
          ) : hasFailed ? (
            <>
              We couldn't check this just now.{' '}
              <Button variant="link" className="h-auto p-0 text-compact" onClick={read}>
                Try again
              </Button>
              {' · '}
            </>
          ) : (
            'Checking… '
          )}
          <PrivacyLink consent={consent} />
        </p>
      </div>
      {consent && (
        <Button
          variant={isAllowed ? 'outline' : 'default'}
          disabled={busy || Boolean(getViewAs())}
          onClick={isAllowed ? withdraw : () => setAsking(true)}
        >
          {isAllowed ? 'Withdraw' : 'Allow'}
        </Button>
      )}
      <VexoConsentDialog
        open={asking}
        consent={consent}
        busy={busy}
        onAllow={providers => allow(providers).finally(() => setAsking(false))}
        onNotNow={() => setAsking(false)}
      />
    </Row>
  )
}

/**
 * Each text ends in a space, because the privacy link follows it directly.
 */
function consentText({ status, providers, grantedAt }: VexoConsent) {
  if (status === 'changed')
    return "Your company's AI providers changed, so Vexo will ask again before it sends anything. "
  if (status !== 'allowed')
    return 'Nothing of yours is sent to an AI provider. Vexo and AI filing of your uploads are off for you. '
  // A moment of 2026-03-02T20:00:00Z gives ", since 3 Mar 2026"; without `grantedAt` the sentence
  // simply ends after the providers.
  const since = grantedAt ? `, since ${dayText(parseIsoDate(dayOfMoment(grantedAt)), { year: true })}` : ''
  return `Vexo may send your requests, what's on your screen, the records it looks up and your uploads to ${providerNames(providers)}${since}. `
}

function useOwnConsent() {
  const [consent, setConsent] = useState<VexoConsent>()
  const [hasFailed, setFailed] = useState(false)
  const [busy, setBusy] = useState(false)

  // Clears the failure first, so that a retry shows "Checking…" again. It returns nothing, which
  // lets it serve as the effect itself: React takes what an effect returns for its cleanup.
  function read() {
    setFailed(false)
    rpc('vexo.consent').then(setConsent, () => setFailed(true))
  }
  useEffect(read, [])

  // Takes a call that has already started. A failure ends in a toast and leaves the held consent
  // as it was, and the promise still resolves, so the row can close the dialog after either
  // outcome.
  async function change(call: Promise<VexoConsent>, tell: (consent: VexoConsent) => void) {
    setBusy(true)
    try {
      const next = await call
      setConsent(next)
      raise('vkx:vexo-consent', next)
      tell(next)
    } catch (error) {
      toast.error(errorOrRetry(error))
    } finally {
      setBusy(false)
    }
  }

  // A call that succeeds needn't end in 'allowed'. With any other status the person is told to
  // look again, and the row already shows the consent that came back.
  const allow = (providers: string[]) =>
    change(allowProviders(providers), ({ status }) =>
      status === 'allowed'
        ? toast.success('Allowed')
        : toast("Your company's AI providers just changed. Have a look again."),
    )
  const withdraw = () =>
    change(rpc('vexo.consent.withdraw'), () =>
      toast.success("Withdrawn. Vexo won't send anything of yours to an AI provider."),
    )
  return { consent, hasFailed, busy, read, allow, withdraw }
}
