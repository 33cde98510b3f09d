/*
 * Asks for consent to send a person's data to AI providers, and reports their choice without
 * saving anything itself. The providers are worked out once per render and serve the list, the
 * wording about terms and the ids given to `onAllow`, so a yes names exactly what was on screen.
 * The caller owns `open` and `busy` and has to close the dialog after either answer.
 */
import { ShieldCheck } from 'lucide-react'
import { useRef } from 'react'
import type { VexoConsent } from '../../../model/assistant/consent'
import { Button } from '../../ui/button'
import { Dialog, DialogContent, DialogDescription, DialogTitle } from '../../ui/dialog'
import { PanelFooter } from '../../ui/panel-parts'
import { VexoMark } from '../../ui/vexo-mark'
import { privacyUrl, shownProviders } from './consent-calls'

interface VexoConsentDialogProps {
  open: boolean
  consent?: VexoConsent
  /**
   * While this is true both buttons are disabled and the dialog can't be dismissed, so it stays up
   * until the answer is saved.
   */
  busy: boolean
  /** with the ids of the providers that were shown */
  onAllow(providers: string[]): void
  /**
   * Also called when the dialog is dismissed without a button, so closing it counts as "Not now"
   * and never as a yes.
   */
  onNotNow(): void
}

/** Asks whether what is theirs may go to the company's AI providers, before anything does. */
export function VexoConsentDialog({ open, consent, busy, onAllow, onNotNow }: VexoConsentDialogProps) {
  const allow = useRef<HTMLButtonElement>(null)
  // Falls back to Google alone when there is no consent yet or its list is empty, so the list
  // below always has a row.
  const providers = shownProviders(consent)
  // Goes by the id, not the name. One provider with the id 'anthropic' is enough to change the
  // sentence about training for the whole list.
  const hasOwnTerms = providers.some(({ id }) => id === 'anthropic')
  return (
    <Dialog open={open} onOpenChange={shown => !shown && !busy && onNotNow()}>
      <DialogContent
        className="sm:max-w-[440px]"
        onOpenAutoFocus={event => {
          // Without this the dialog would go on to place the focus itself; the next line gives it
          // to Allow instead.
          event.preventDefault()
          allow.current?.focus()
        }}
      >
        <span className="grid size-11 place-items-center rounded-lg border border-line bg-background shadow-raised">
          <VexoMark size={22} />
        </span>
        <DialogTitle>
          {consent?.status === 'changed' ? "Vexo's AI providers have changed" : 'Before Vexo helps'}
        </DialogTitle>
        <DialogDescription>
          To answer, Vexo sends your request, what's on your screen, and the records Vexo looks up to answer,
          which can include messages, documents and applicants' answers, to an AI provider. Documents you
          upload can be sent too, so they can be named and filed.
        </DialogDescription>
        <div className="text-sm">
          <p className="text-muted">Your company uses:</p>
          <ul className="mt-2 grid gap-1.5">
            {providers.map(({ id, name, what }) => (
              <li key={id} className="flex gap-2">
                <ShieldCheck className="mt-0.5 size-4 shrink-0 text-good" aria-hidden="true" />
                <span>
                  <strong className="font-semibold">{name}</strong>, {what}
                </span>
              </li>
            ))}
          </ul>
        </div>
        <p className="text-muted text-xs">
          {hasOwnTerms
            ? "Google and DeepInfra's terms don't allow them to use it to train their models. Anthropic works under your company's own agreement with it. "
            : "Their terms don't allow them to use it to train their models. "}
          Vexo sees only what you can see, and you can withdraw this any time in Settings › My account.{' '}
          <PrivacyLink consent={consent} />
        </p>
        {/* a no is as easy to give as a yes, also on phones */}
        <PanelFooter>
          <Button variant="outline" disabled={busy} onClick={onNotNow}>
            Not now
          </Button>
          <Button ref={allow} disabled={busy} onClick={() => onAllow(providers.map(({ id }) => id))}>
            {busy ? 'Saving…' : 'Allow'}
          </Button>
        </PanelFooter>
      </DialogContent>
    </Dialog>
  )
}

/**
 * Exported because the settings row shows the same link. It prefers the address that comes with
 * the consent and uses the general one before consent has loaded.
 */
export const PrivacyLink = ({ consent }: { consent?: VexoConsent }) => (
  <a
    href={privacyUrl(consent)}
    target="_blank"
    rel="noopener noreferrer"
    className="text-foreground underline underline-offset-4"
  >
    Privacy policy
  </a>
)
