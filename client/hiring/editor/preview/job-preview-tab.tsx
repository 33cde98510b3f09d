/*
 * Lets the editor walk through the applicant's screens on a phone or a computer. The chosen screen
 * is kept as an id and turned into an index on each render, against a list made anew from the job.
 * The tabs, the side arrows and the main button inside the screen all set that one id, so they
 * can't drift apart. Changing the device or the screen plays a short transition.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react'
import { AnimatePresence, motion } from 'motion/react'
import { useState } from 'react'
import { mergeClasses } from '../../../ui/merge-classes'
import { DURATIONS, EASE } from '../../../ui/motion'
import { Tabs } from '../../../ui/tabs'
import { ICON_BUTTON } from '../../../ui/toolbar'
import type { JobTabProps } from '../editor-tabs'
import { ApplicantScreen } from './applicant-screen'
import { type Device, DeviceFrame } from './device-frame'
import { applicantScreens } from './screens'

/** The job as applicants will meet it, screen by screen, also before it's saved. */
export function JobPreviewTab({ editor: { job, tick } }: JobTabProps) {
  // Kept apart from the screen, so switching devices stays on the same screen.
  const [device, setDevice] = useState<Device>('phone')
  // An id and not an index: when steps are added, removed or reordered, the preview stays with the
  // step that was open.
  const [screen, setScreen] = useState('job')
  const screens = applicantScreens(job)
  // findIndex gives -1 once the open step has been removed; raising that to 0 falls back to the
  // job page.
  const at = Math.max(
    0,
    screens.findIndex(({ id }) => id === screen),
  )
  // Past either end there is no screen, so the id stays as it is. From index 0, a move of -1 reads
  // screens[-1], which is undefined, and nothing changes.
  const move = (by: number) => setScreen(screens[at + by]?.id ?? screen)
  return (
    <div className="mx-auto grid max-w-[1040px] grid-cols-[minmax(0,1fr)] justify-items-center gap-4">
      <div data-tour="hp-device">
        <Tabs
          role="radiogroup"
          label="Device"
          value={device}
          onChange={id => {
            // Tabs hands back a plain id; the cast holds because the tab ids below are the two
            // Device values.
            setDevice(id as Device)
            // Called when the device is chosen, not when moving between screens.
            tick('preview')
          }}
          tabs={[
            { id: 'phone', label: 'Phone' },
            { id: 'desktop', label: 'Computer' },
          ]}
        />
      </div>
      <div data-tour="hp-screens" className="max-w-full">
        <Tabs
          label="Screens"
          size="sm"
          value={screens[at]?.id ?? 'job'}
          onChange={setScreen}
          tabs={screens}
        />
      </div>
      <div className="flex max-w-full items-center gap-4">
        <StepAside label="Previous screen" icon={ChevronLeft} isEnd={at === 0} onClick={() => move(-1)} />
        <DeviceFrame device={device}>
          <AnimatePresence mode="wait" initial={false}>
            <motion.div
              key={`${device} ${screens[at]?.id}`}
              initial={{ opacity: 0, x: 12 }}
              animate={{ opacity: 1, x: 0, transition: { duration: DURATIONS.base, ease: EASE } }}
              exit={{ opacity: 0, x: -12, transition: { duration: DURATIONS.fast } }}
            >
              <ApplicantScreen
                job={job}
                at={at}
                screens={screens}
                isWide={device === 'desktop'}
                onNext={() => move(1)}
              />
            </motion.div>
          </AnimatePresence>
        </DeviceFrame>
        <StepAside
          label="Next screen"
          icon={ChevronRight}
          isEnd={at === screens.length - 1}
          onClick={() => move(1)}
        />
      </div>
    </div>
  )
}

/**
 * Props of the round arrows on either side of the frame.
 */
interface StepAsideProps {
  label: string
  icon: typeof ChevronLeft
  /**
   * Disables the arrow: at index 0 for the left one, at the last index for the right one.
   */
  isEnd: boolean
  onClick(): void
}

/**
 * The icon alone says nothing to a screen reader, so the label is required. The arrows are hidden
 * on small screens, where the tabs above still reach every screen.
 */
const StepAside = ({ label, icon: Icon, isEnd, onClick }: StepAsideProps) => (
  <button
    type="button"
    aria-label={label}
    disabled={isEnd}
    onClick={onClick}
    className={mergeClasses(ICON_BUTTON, 'rounded-full border border-line disabled:opacity-40 max-sm:hidden')}
  >
    <Icon />
  </button>
)
