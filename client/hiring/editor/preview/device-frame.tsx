/*
 * Puts a drawn phone or browser window around whatever it is given. The frame is decoration hidden
 * from screen readers; the content scrolls inside it, so a long screen doesn't stretch the editor.
 * Choosing the device is left to the caller.
 */
import type { ReactNode } from 'react'
import { mergeClasses } from '../../../ui/merge-classes'

/**
 * These values double as the tab ids in the preview, where the chosen id is cast to this type; a
 * new device needs a change in both places.
 */
export type Device = 'phone' | 'desktop'

interface DeviceFrameProps {
  device: Device
  /**
   * Drawn in the scrolling part, so it moves beneath the phone's notch, which stays in place.
   */
  children: ReactNode
}

/**
 * Shared by both frames; each adds its own height and padding. Without a height limit there would
 * be nothing to scroll.
 */
const SCREEN = 'quiet-scroll overflow-y-auto overscroll-contain bg-background text-foreground'

/** What an applicant would hold, or sit at. */
export const DeviceFrame = ({ device, children }: DeviceFrameProps) =>
  device === 'phone' ? (
    <div
      data-tour="hp-frame"
      className="relative w-[min(360px,calc(100vw-2rem))] overflow-clip rounded-[44px] border-[#17171c] border-[10px] shadow-md dark:border-[#3a3a44]"
    >
      <span
        aria-hidden="true"
        className="-translate-x-1/2 absolute top-2 left-1/2 z-10 h-5 w-24 rounded-full bg-[#17171c] dark:bg-[#3a3a44]"
      />
      <div className={mergeClasses(SCREEN, 'h-[min(640px,70dvh)] px-5 pt-11 pb-6')}>{children}</div>
    </div>
  ) : (
    <div
      data-tour="hp-frame"
      className="w-[min(900px,calc(100vw-2rem))] min-w-0 overflow-clip rounded-lg border border-line-strong shadow-md"
    >
      <p aria-hidden="true" className="flex items-center gap-1.5 border-line border-b bg-surface px-3 py-2">
        {[0, 1, 2].map(dot => (
          <span key={dot} className="size-2.5 rounded-full bg-line-strong" />
        ))}
        <span className="ml-3 min-w-0 grow truncate rounded-full bg-background px-3 py-0.5 text-muted text-xs">
          {location.host}/jobs/…
        </span>
      </p>
      <div className={mergeClasses(SCREEN, 'h-[min(560px,70dvh)] px-5 py-8')}>
        <div className="mx-auto max-w-[620px]">{children}</div>
      </div>
    </div>
  )
