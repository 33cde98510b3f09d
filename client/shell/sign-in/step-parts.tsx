/*
 * Holds the small pieces that the sign-in steps share: title, error text, the way back to another
 * email, and links. They keep no state and get what they show, and what a click does, from the
 * step around them.
 */
import { ArrowLeft, ArrowUpRight } from 'lucide-react'
import type { ReactNode } from 'react'
import { PRIVACY_URL, TERMS_URL } from '../../core/sign-in-form'
import { webInbox } from './mail-inbox'

/**
 * The children land inside a `p`, so pass text or inline elements; without any, the paragraph is
 * left out.
 */
export function StepTitle({ title, children }: { title: string; children?: ReactNode }) {
  return (
    <div className="pa-title mb-6">
      <h1 className="font-semibold text-2xl tracking-[-0.02em]">{title}</h1>
      {children && <p className="mt-2 text-muted text-reading">{children}</p>}
    </div>
  )
}

/**
 * Stays on the page with an empty string, which keeps its height free and lets screen readers
 * announce the text once it changes.
 */
export function ErrorLine({ children }: { children: string }) {
  return (
    <p role="alert" className="mt-2 min-h-9 text-bad text-compact">
      {children}
    </p>
  )
}

export function OtherEmail({ onClick }: { onClick(): void }) {
  return (
    <button
      type="button"
      onClick={onClick}
      className="hit mb-6 -ml-1 flex items-center gap-1.5 self-start rounded-sm px-1 text-compact text-muted hover:text-foreground"
    >
      <ArrowLeft className="size-3.5" aria-hidden="true" />
      Use another email
    </button>
  )
}

export function InboxLink({ email }: { email: string }) {
  const inbox = webInbox(email)
  // Addresses at a company's own domain mostly end here, and the step shows no link.
  if (!inbox) return null
  return (
    <a
      href={inbox.url}
      target="_blank"
      rel="noopener noreferrer"
      className="inline-flex items-center gap-1 font-medium text-compact text-violet-ink hover:underline"
    >
      {inbox.label}
      <ArrowUpRight className="size-3.5" aria-hidden="true" />
    </a>
  )
}

export function TermsLinks() {
  return (
    <>
      <Policy url={TERMS_URL}>Terms</Policy> and <Policy url={PRIVACY_URL}>Privacy Policy</Policy>
    </>
  )
}

/**
 * `noopener` keeps the opened page from reaching this one through `window.opener`.
 */
function Policy({ url, children }: { url: string; children: string }) {
  return (
    <a
      href={url}
      target="_blank"
      rel="noopener noreferrer"
      className="underline underline-offset-2 hover:text-foreground"
    >
      {children}
    </a>
  )
}
