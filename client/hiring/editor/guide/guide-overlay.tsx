/*
 * Draws the floating guide in one of two shapes: a small pill while state is min, a panel with the
 * missions while it is open. With off it draws nothing. Clicks change the shape through
 * guide.show, and progress is read from guide.count and guide.isDone, so the components here hold
 * no state themselves. From a mission's button, control goes to openTab and then to showPlace,
 * which points at the spot to use.
 */
import { Check, ChevronDown } from 'lucide-react'
import { AnimatePresence, motion } from 'motion/react'
import { Button } from '../../../ui/button'
import { mergeClasses } from '../../../ui/merge-classes'
import { ICON_BUTTON } from '../../../ui/toolbar'
import type { EditorTab } from '../editor-tabs'
import { GuideRing } from './guide-ring'
import { type GuideMission, JOB_MISSIONS } from './missions'
import { showPlace } from './show-place'
import type { Guide } from './use-guide'

/**
 * Both components take these props. The overlay just hands openTab down to the list, whose buttons
 * call it.
 */
interface GuideOverlayProps {
  guide: Guide
  openTab(tab: EditorTab): void
}

/**
 * Spread into both shapes so they come and go alike: up 16px while fading in, and back down while
 * fading out.
 */
const SLIDE = { initial: { opacity: 0, y: 16 }, animate: { opacity: 1, y: 0 }, exit: { opacity: 0, y: 16 } }
const TOTAL = JOB_MISSIONS.length

/** Things to do once; each ticks itself when it's done. */
export function GuideOverlay({ guide, openTab }: GuideOverlayProps) {
  const { state, show, count } = guide
  // useGuide counts by filtering JOB_MISSIONS, so count can't go past TOTAL and plain equality is
  // enough.
  const isAllDone = count === TOTAL
  // value is a share from 0 to 1: with 2 of 8 missions done it would be 0.25. Pill and panel
  // spread the same object, so their rings agree.
  const ring = { value: count / TOTAL, isDone: isAllDone }
  // This leaves out AnimatePresence too, so stopping the guide removes the panel without its exit
  // slide.
  if (state === 'off') return null
  // The two keys tell AnimatePresence that one shape has replaced the other, and the wait mode
  // lets the old one finish leaving before the new one enters. With initial set to false, the
  // shape shown first doesn't slide in.
  return (
    <div data-tour="hj-guide" className="fixed right-5 bottom-5 z-30 max-w-[calc(100vw-120px)] max-sm:hidden">
      <AnimatePresence mode="wait" initial={false}>
        {state === 'min' ? (
          <motion.button
            {...SLIDE}
            key="min"
            type="button"
            onClick={() => show('open')}
            className="flex items-center gap-2 rounded-full border border-line bg-card py-1.5 pr-4 pl-1.5 font-medium text-compact shadow-md hover:bg-hover"
          >
            <GuideRing {...ring} />
            {isAllDone ? 'Guide done' : `Guide ${count} of ${TOTAL}`}
          </motion.button>
        ) : (
          <motion.section
            {...SLIDE}
            key="open"
            aria-label="Hands-on guide"
            className="w-[300px] max-w-full rounded-lg border border-line bg-card shadow-md"
          >
            <header className="flex items-center gap-3 p-3">
              <GuideRing {...ring} size={34} />
              <div className="min-w-0 grow">
                <p className="font-semibold text-sm">
                  {isAllDone ? "You've got it" : 'Set up a job by doing'}
                </p>
                <p className="text-muted text-xs">
                  {isAllDone ? 'Every part, done once.' : 'Each one ticks itself when you do it.'}
                </p>
              </div>
              <button
                type="button"
                aria-label="Shrink the guide"
                className={ICON_BUTTON}
                onClick={() => show('min')}
              >
                <ChevronDown />
              </button>
            </header>
            <Missions guide={guide} openTab={openTab} />
            <footer className="flex justify-between border-line border-t p-2">
              <Button variant="ghost" size="sm" onClick={() => show('off')}>
                Stop guide
              </Button>
              {isAllDone && (
                <Button variant="ghost" size="sm" onClick={guide.startAgain}>
                  Start again
                </Button>
              )}
            </footer>
          </motion.section>
        )}
      </AnimatePresence>
    </div>
  )
}

function Missions({ guide, openTab }: GuideOverlayProps) {
  // The first mission not yet done, in list order, gets the highlight. When all are done this is
  // undefined, which equals no mission, so no row is lit.
  const next = JOB_MISSIONS.find(({ id }) => !guide.isDone(id))
  return (
    <ul className="quiet-scroll max-h-[50dvh] overflow-y-auto px-2 pb-2">
      {JOB_MISSIONS.map((mission: GuideMission & (typeof JOB_MISSIONS)[number]) => {
        const isDone = guide.isDone(mission.id)
        return (
          <li
            key={mission.id}
            className={mergeClasses(
              'flex min-h-9 items-center gap-2.5 rounded-md px-2 text-compact',
              mission === next && 'bg-violet-soft',
            )}
          >
            <span
              className={mergeClasses(
                'grid size-4.5 shrink-0 place-items-center rounded-full border transition-colors',
                isDone ? 'scale-100 border-good bg-good text-background' : 'border-line-strong',
              )}
            >
              {isDone && <Check aria-label="Done" className="size-3" />}
            </span>
            <span className={mergeClasses('min-w-0 grow', isDone && 'text-muted line-through')}>
              {mission.label}
            </span>
            {!isDone && (
              <Button
                variant="ghost"
                size="sm"
                aria-label={`Show me: ${mission.label}`}
                onClick={() => {
                  // The tab has to be asked for first: showPlace then looks for an anchor that may
                  // exist only once that tab is drawn. Missions without a tab are looked for where
                  // the user already is.
                  if (mission.tab) openTab(mission.tab)
                  showPlace(mission)
                }}
              >
                Show me
              </Button>
            )}
          </li>
        )
      })}
    </ul>
  )
}
