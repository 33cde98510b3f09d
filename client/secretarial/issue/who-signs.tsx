/*
 * Lists the people who sign the given papers, each with titles, papers and the way they sign.
 * packSigners merges the sign blocks and puts the issuer first; the signing plan then decides the
 * wording of each row. When the issuer has to sign but has no signature, a form to set one up
 * follows the list, and saving it reloads the plan, which brings rows and form up to date.
 */
import { Check, type LucideIcon, PenLine, Send } from 'lucide-react'
import type { PaperSpec } from '../../../model/secretarial/event-paper'
import { MySignature } from '../../signing'
import { mergeClasses } from '../../ui/merge-classes'
import { type PackSigner, packSigners } from './pack-signers'
import type { SigningPlan } from './use-signing-plan'

interface WhoSignsProps {
  papers: Pick<PaperSpec, 'kind' | 'title' | 'layout'>[]
  signing: SigningPlan
}

/** Everybody who signs these papers, and how; whoever issues them can add their own signature here. */
export function WhoSigns({ papers, signing }: WhoSignsProps) {
  const { me } = signing
  const signers = packSigners(papers, me.id)
  // No signers means no section at all, heading included.
  if (!signers.length) return null
  return (
    <section aria-labelledby="who-signs">
      <h4 id="who-signs" className="font-medium text-sm">
        Who signs
      </h4>
      <ul className="mt-2 divide-y divide-line rounded-md border border-line">
        {signers.map(signer => (
          <li key={signer.pid || signer.name} className="px-4 py-3 text-sm">
            <p>
              <b className="font-semibold">
                {signer.name}
                {signer.pid === me.id && ' (you)'}
              </b>
              {signer.titles.map(title => `, ${title}`)}
            </p>
            <p className="text-compact text-muted">{signer.papers.join(' · ')}</p>
            <HowTheySign signer={signer} signing={signing} />
          </li>
        ))}
      </ul>
      {signing.lacksSignature(papers) && (
        <div className="mt-3">
          <MySignature compact onSaved={signing.refresh} />
        </div>
      )}
    </section>
  )
}

function HowTheySign({ signer, signing }: { signer: PackSigner; signing: SigningPlan }) {
  // Ways that name no icon get the pen, which are those in ink and the issuer's missing signature.
  const { Icon = PenLine, text, tone } = howTheySign(signer, signing)
  return (
    <p className={mergeClasses('mt-1 flex items-center gap-1.5 text-compact text-muted', tone)}>
      <Icon className="size-3.5 shrink-0" aria-hidden="true" />
      {text}
    </p>
  )
}

interface WayToSign {
  Icon?: LucideIcon
  text: string
  tone?: string
}

/**
 * The order of the cases matters. The issuer comes first, since they sign at once whether or not
 * others are asked. Somebody without an id comes next, as there is no account to ask: they sign in
 * ink even while asks is on. Only for the rest does asks decide.
 */
function howTheySign({ pid }: PackSigner, { me, asks, hasNoSignature }: SigningPlan): WayToSign {
  if (pid === me.id)
    return hasNoSignature
      ? { text: 'You sign now: set up your signature below', tone: 'text-warn' }
      : { Icon: Check, text: 'You sign now, as you issue', tone: 'text-good' }
  if (!pid) return { text: 'Signs in ink (no VexoKX account)' }
  return asks ? { Icon: Send, text: 'Asked to e-sign in VexoKX' } : { text: 'Signs in ink' }
}
