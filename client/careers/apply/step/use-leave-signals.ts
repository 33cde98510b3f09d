/*
 * Listens for a page being hidden, losing focus or leaving full screen, and sends a signal for the
 * leaving, another for the return, and one for a paste soon after. A leaving gets its `ref` only
 * when the service replies, and the person may be back before that, so the return is sent by
 * whichever of the two comes last. The hook keeps one watcher running for as long as `isOn` and
 * the application stay the same.
 */
import { useEffect, useRef } from 'react'
import type { LeaveSignal } from '../../../../model/careers/methods'
import { candApi } from '../../cand-api'
import { browserLine } from './browser-line'

/** Tells reviewers when somebody leaves the page in a timed step: a signal, and never a fail. */
export function useLeaveSignals(isOn: boolean, application: string, question: string) {
  // In a ref, so that moving to another question doesn't restart the watcher, which would forget
  // the last copy and the leaving under way.
  const onScreen = useRef(question)
  useEffect(() => {
    onScreen.current = question
  })
  useEffect(() => {
    if (isOn)
      return watchLeaving(
        () => onScreen.current,
        signal => candApi.flag(application, signal),
      )
  }, [isOn, application])
}

interface Leaving {
  ref: number
  isBack: boolean
}

const isFullScreen = () => Boolean(document.fullscreenElement)
const BLUR = 2000
const MINUTE = 60_000

export function watchLeaving(
  question: () => string,
  send: (signal: LeaveSignal) => Promise<{ ref: number }>,
) {
  /** where they are, and what the service calls it once it has heard */
  let away: Leaving | undefined
  let blurredAt = 0
  let check: ReturnType<typeof setTimeout> | undefined
  // So long ago that without a copy `copyAgo` is infinite and fails the test for a minute.
  let copiedAt = Number.NEGATIVE_INFINITY
  let last = { ref: 0, at: 0 }
  let wasFull = isFullScreen()

  // A signal that fails is dropped quietly: ref 0 means there is nothing to refer to, and no
  // return or paste is sent for it.
  const report = (signal: LeaveSignal) => send(signal).catch(() => ({ ref: 0 }))

  async function leave(how: NonNullable<LeaveSignal['how']>, left?: number) {
    // One absence counts once: a tab hidden after its window lost focus adds no second signal.
    if (away) return
    const leaving: Leaving = { ref: 0, isBack: false }
    // the page is still before them
    if (how !== 'fullscreen') away = leaving
    // Counted back from the moment of leaving, not of the report. A copy 10 s before a blur that
    // is reported 2 s late gives 12 - 2 = 10 s; a copy made after the leaving comes out negative
    // and is left out.
    const copyAgo = Date.now() - (left ?? 0) - copiedAt
    const { ref } = await report({
      ...{ tab: 1, how, block: question(), env: browserLine() },
      ...(left !== undefined && { left }),
      ...(copyAgo >= 0 && copyAgo <= MINUTE && { copyAgo: Math.round(copyAgo / 1000) }),
    })
    // comeBack may have marked this same object while the request was out, so it is changed and
    // not replaced.
    leaving.ref = ref
    reportBack(leaving)
  }

  function comeBack() {
    clearTimeout(check)
    if (!away) return
    away.isBack = true
    reportBack(away)
    away = undefined
  }

  /** Whichever comes last: they, or the name of their leaving. */
  function reportBack({ ref, isBack }: Leaving) {
    if (!ref || !isBack) return
    report({ back: ref })
    last = { ref, at: Date.now() }
  }

  const heard: [EventTarget, string, () => void][] = [
    [
      document,
      'visibilitychange',
      () => {
        if (!document.hidden) return comeBack()
        // The hiding is reported at once, so a blur check still waiting is dropped.
        clearTimeout(check)
        leave('hidden')
      },
    ],
    [
      window,
      'blur',
      () => {
        blurredAt = Date.now()
        clearTimeout(check)
        // Asks again after two seconds, so a short loss of focus isn't reported.
        check = setTimeout(() => {
          if (!document.hidden && !document.hasFocus()) leave('blur', Date.now() - blurredAt)
        }, BLUR)
      },
    ],
    [window, 'focus', comeBack],
    [
      document,
      'fullscreenchange',
      () => {
        const isFull = isFullScreen()
        if (wasFull && !isFull) leave('fullscreen')
        wasFull = isFull
      },
    ],
    ...['copy', 'cut'].map((event): [EventTarget, string, () => void] => [
      document,
      event,
      () => {
        copiedAt = Date.now()
      },
    ]),
    [
      document,
      'paste',
      () => {
        const ago = Date.now() - last.at
        if (last.ref && ago <= MINUTE) report({ back: last.ref, pasteAfter: Math.round(ago / 1000) })
        // Whether or not it was reported, the first paste uses up the return.
        last = { ref: 0, at: 0 }
      },
    ],
  ]
  for (const [target, event, hear] of heard) target.addEventListener(event, hear)
  return () => {
    clearTimeout(check)
    for (const [target, event, hear] of heard) target.removeEventListener(event, hear)
  }
}
