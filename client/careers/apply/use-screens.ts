/*
 * Keeps which screen of an application is shown and moves between them. The list is made anew from
 * the application on each render, while the chosen place is state that starts at the first open
 * screen.
 */
import { useRef, useState } from 'react'
import { runTransition } from '../frame/transition'
import { firstOpen, type Screen, screensOf } from './screens'
import type { OwnApplication } from './use-application'

/** Where somebody is in their application, and how they get on. */
export function useScreens({ application, now }: OwnApplication) {
  const screens = screensOf(application)
  const last = screens.length - 1
  const [chosen, setChosen] = useState(() => firstOpen(application, screens, now()))
  const [isFromReview, setFromReview] = useState(false)
  const heading = useRef<HTMLHeadingElement>(null)
  // A finished application stays on the last screen, whatever was chosen before.
  const position = application.finished ? last : chosen

  const moveTo = (next: number, fromReview = false) => {
    if (application.finished && next !== last) return
    runTransition(() => {
      // Kept within the list: with 5 screens, 9 becomes 4.
      setChosen(Math.min(Math.max(next, 0), last))
      setFromReview(fromReview)
    })
    // Waits until the new screen is drawn, so that its heading takes the focus.
    setTimeout(() => heading.current?.focus({ preventScroll: true }), 30)
  }
  return {
    ...{ screens, position, isFromReview, heading, moveTo },
    screen: screens[position] as Screen,
    goOn: () => moveTo(isFromReview ? last : position + 1),
    goBack: position > 0 ? () => moveTo(position - 1) : undefined,
  }
}

export type Screens = ReturnType<typeof useScreens>
