import type { ReactNode } from 'react'

export interface AskRequest {
  title: string
  body?: ReactNode
  confirm?: string
  cancel?: string
  tone?: 'danger' | 'warn' | 'neutral'
}

type Host = (request: AskRequest) => Promise<boolean>
let host: Host | undefined

/** The app root shows the questions; before it stands, the browser's own box does. */
export function setAskHost(next: Host | undefined) {
  host = next
}

/** Asks before a step; true when it may be done. */
export async function ask(request: AskRequest): Promise<boolean> {
  if (host) return host(request)
  return confirm(
    [request.title, typeof request.body === 'string' && request.body].filter(Boolean).join('\n\n'),
  )
}

export const askLeave = () =>
  ask({
    title: 'Leave without saving?',
    body: "Your changes on this page haven't been saved, and they'll be lost.",
    confirm: 'Leave without saving',
    cancel: 'Keep editing',
    tone: 'warn',
  })

export const askDiscard = () =>
  ask({
    title: 'Discard what you typed?',
    body: "What you've typed here hasn't been saved.",
    confirm: 'Discard',
    cancel: 'Keep editing',
    tone: 'warn',
  })
