/*
 * Plays the year as a dialog over the page. `useYearStory` supplies the slides and the place in
 * them, and `Story` draws the card for that place under a row of progress bars. Taps on the card's
 * sides and swipes go through the same `step` as the hook's own timer and keys. On the last card
 * the area for the next one gives way to buttons that save the card as a picture or share the
 * numbers as text.
 */
import { toClipboard } from '../../core/clipboard'
import './year-story.css'
import { Download, Share2, X } from 'lucide-react'
import { Dialog as Primitive } from 'radix-ui'
import { type RefObject, useRef } from 'react'
import { toast } from 'sonner'
import { AnimatedNumber } from '../../ui/animated-number'
import { Button } from '../../ui/button'
import { Dialog } from '../../ui/dialog'
import { mergeClasses } from '../../ui/merge-classes'
import { PagePreview } from '../../ui/page-preview'
import { useFocusReturn } from '../../ui/panel-parts'
import { useSwipeSteps } from '../../ui/use-swipe-steps'
import { useYearStory } from './use-year-story'
import { storyText, type YearSlide } from './year-slides'

/** The year on cards that play by themselves, over everything else. */
export function YearStory({ onClose }: { onClose(): void }) {
  // `open` is fixed, so a close only reports to `onClose`; the story goes away when the parent
  // stops rendering it, and that also ends its timer.
  return (
    <Dialog open onOpenChange={open => !open && onClose()}>
      <Story onClose={onClose} />
    </Dialog>
  )
}

function Story({ onClose }: { onClose(): void }) {
  const { year, company, slides, at, step } = useYearStory(onClose)
  // Sits on the dialog's content, not on the dark layer behind it.
  const overlay = useRef<HTMLDivElement>(null)
  // Holds the card alone, so the bars and the buttons around it stay out of the saved picture.
  const card = useRef<HTMLDivElement>(null)
  const swipe = useSwipeSteps(step)
  // Undefined until the year has loaded, and the card then says that it is adding up.
  const slide = slides[at]
  const isLast = slides.length > 0 && at === slides.length - 1

  // `key={at}` builds the card anew for each step, so an animation on it starts over. The tap
  // areas end above the bottom of the card, which leaves room for the save and share buttons. The
  // close button overlaps the area for the next card a little, so it has to come later in the
  // markup to get the tap.
  return (
    <Primitive.Portal>
      <Primitive.Overlay className="fixed inset-0 z-70 bg-black/80 backdrop-blur-md" />
      <Primitive.Content
        {...swipe}
        ref={overlay}
        aria-describedby={undefined}
        onOpenAutoFocus={event => {
          // a button with the focus would take the Space that shows the next card
          event.preventDefault()
          // With the default held back nothing else would bring the focus into the dialog.
          overlay.current?.focus()
        }}
        onCloseAutoFocus={useFocusReturn()}
        className="fixed inset-0 z-70 grid place-items-center outline-none"
      >
        <Primitive.Title className="sr-only">Your {year} in review</Primitive.Title>
        <div className="relative h-[min(720px,92dvh)] w-[min(420px,calc(100vw-24px))] overflow-clip rounded-2xl bg-card">
          <div aria-live="polite" className="size-full">
            <div
              ref={card}
              key={at}
              className="vkx-story grid size-full place-items-center bg-card px-8 text-center"
            >
              {slide ? <Slide {...slide} /> : <p className="text-muted">Adding up your year…</p>}
            </div>
          </div>
          <Bars count={slides.length} at={at} />
          <StepButton label="Previous card" className="left-0 w-1/3" onClick={() => step(-1)} />
          {!isLast && <StepButton label="Next card" className="right-0 w-2/3" onClick={() => step(1)} />}
          {isLast && <Keep card={card} slides={slides} title={`${year} in VexoKX`} company={company} />}
          <Primitive.Close
            aria-label="Close"
            className="hit absolute top-6 right-3 grid size-9 place-items-center rounded-full text-muted hover:bg-hover"
          >
            <X className="size-5" />
          </Primitive.Close>
        </div>
      </Primitive.Content>
    </Primitive.Portal>
  )
}

/**
 * Bars before the current one are full and those after it are empty. The current one gets the
 * filling class, except on the last card, where no timer runs and it is simply full. With 4 cards
 * and `at` 1, bar 0 is full, bar 1 fills, and bars 2 and 3 are empty.
 */
function Bars({ count, at }: { count: number; at: number }) {
  return (
    <div aria-hidden="true" className="absolute inset-x-4 top-3 flex gap-1">
      {Array.from({ length: count }, (_, place) => (
        <span key={place} className="h-[3px] flex-1 overflow-clip rounded-full bg-line-strong">
          <span
            className={mergeClasses(
              'block h-full bg-violet',
              place > at && 'hidden',
              place === at && place < count - 1 && 'vkx-story-fill',
            )}
          />
        </span>
      ))}
    </div>
  )
}

/**
 * `n` is either above 0 or absent, as `yearSlides` makes no card for a 0. That matters here, since
 * React would print a 0 left over from `n &&`. Without a number the line itself becomes the large
 * text.
 */
function Slide({ kicker, n, line, page }: YearSlide) {
  return (
    <div aria-live="polite">
      <PagePreview page={page} className="mb-8 w-[260px]" />
      <p className="font-semibold text-violet-ink text-xs uppercase tracking-[0.12em]">{kicker}</p>
      {n && (
        <p className="num mt-2 font-semibold text-[64px] leading-none tracking-[-0.03em]">
          <AnimatedNumber value={n} />
        </p>
      )}
      <p className={mergeClasses('mx-auto mt-3 max-w-[30ch]', n ? 'text-lg' : 'font-semibold text-2xl')}>
        {line}
      </p>
    </div>
  )
}

/** Takes a tap on its part of the card, and can't be seen. */
const StepButton = ({ label, className, onClick }: { label: string; className: string; onClick(): void }) => (
  <button
    type="button"
    aria-label={label}
    onClick={onClick}
    className={mergeClasses('no-hit absolute top-12 bottom-24', className)}
  />
)

interface KeepProps {
  /**
   * Passed as a ref and read on the click, when it points to the card then on screen.
   */
  card: RefObject<HTMLDivElement | null>
  slides: YearSlide[]
  title: string
  company: string
}

function Keep({ card, slides, title, company }: KeepProps) {
  async function savePicture() {
    try {
      // Loaded only when somebody saves a picture; a failed download of the library ends in the
      // same toast as a failed drawing.
      const { toPng } = await import('html-to-image')
      const link = document.createElement('a')
      // Twice the screen's own density: on a screen with ratio 2, a card 420 px wide becomes a
      // picture of 1680 px.
      link.href = await toPng(card.current as HTMLElement, { pixelRatio: 2 * devicePixelRatio })
      link.download = `${company} ${title}.png`
      link.click()
    } catch {
      toast.error("The picture couldn't be made here.")
    }
  }
  async function share() {
    const text = storyText(slides)
    try {
      // The `await` keeps a refusal inside this try, where a cancelled share is quietly dropped; a
      // bare return would let it escape. Browsers that can't share go on to the clipboard.
      if (navigator.share) return await navigator.share({ title: `${company}'s ${title}`, text })
      if (await toClipboard(text)) toast.success('Copied. Paste it wherever you like.')
    } catch {
      // they thought better of it
    }
  }
  return (
    <div className="absolute inset-x-6 bottom-6 flex justify-center gap-2">
      <Button onClick={savePicture}>
        <Download />
        Save picture
      </Button>
      <Button variant="outline" onClick={share}>
        <Share2 />
        Share
      </Button>
    </div>
  )
}
