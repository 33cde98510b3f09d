/*
 * Offers notifications in the browser with one of two cards: steps for adding the app to the Home
 * Screen, or a button that asks for permission. useLaterQuestion refreshes an earlier registration
 * and then finds which card fits. Each dismissing button lets the question rest for its own number
 * of days.
 */
import { useState } from 'react'
import { Button } from '../../ui/button'
import { AskButtons, AskCard, AskNote, WhatComes } from './ask-card'
import { useLaterQuestion } from './use-later-question'
import { askWebPush, refreshWebPush, webPushState } from './web-push'

/** Registers the browser, and asks for messages in it; on an iPhone only the Home Screen app can have them. */
export function WebPushAsk() {
  const [busy, setBusy] = useState(false)
  // 'on', 'denied' and 'unsupported' become undefined, so no card appears when there is nothing to
  // ask.
  const { question, rest, close } = useLaterQuestion('vkx.webPushAsked', refreshWebPush, async () => {
    const state = await webPushState()
    return state === 'ask' || state === 'add-to-home' ? state : undefined
  })
  // Closing alone would bring the card back on the next visit; the stored time prevents that.
  const leave = (days: number) => {
    rest(days)
    close()
  }
  const turnOn = async () => {
    // Disables the button while the browser's own prompt is open, so a second click can't start
    // another request.
    setBusy(true)
    // Answers false on failure instead of throwing, so the card closes whether permission was
    // given or not.
    await askWebPush()
    leave(3650)
  }

  if (!question) return null
  if (question === 'add-to-home')
    return (
      <AskCard>
        <p className="mt-1 text-muted text-sm">
          On iPhone, notifications come to VexoKX on your Home Screen. Add it once:
        </p>
        <ol className="mt-2 list-decimal space-y-1 pl-5 text-muted text-sm [&_b]:font-medium [&_b]:text-foreground">
          <li>
            Tap <b>Share</b> in Safari
          </li>
          <li>
            Choose <b>Add to Home Screen</b>, then open it there
          </li>
        </ol>
        <AskNote>Works on iOS 16.4 and later. VexoKX asks once you've signed in there.</AskNote>
        <AskButtons>
          <Button onClick={() => leave(14)}>Got it</Button>
          <Button asChild variant="ghost">
            <a href="/app?d=iphone">Show me</a>
          </Button>
        </AskButtons>
      </AskCard>
    )
  return (
    <AskCard>
      <WhatComes />
      <AskNote>Quiet while you're on leave. Choose what rings in Settings › Notifications.</AskNote>
      <AskButtons>
        <Button disabled={busy} onClick={turnOn}>
          Turn on notifications
        </Button>
        <Button variant="ghost" onClick={() => leave(7)}>
          Not now
        </Button>
      </AskButtons>
    </AskCard>
  )
}
