/*
 * Puts the editing of the letterhead beside a sample letter that shows the changes before they are
 * saved. `useLetterhead` holds the one editing state: the sections in `side` change it, and
 * `SampleOnPaper` draws from its `shown`. Pictures are stored at once, so "Cancel" drops just the
 * unsaved design and the choice of what is used.
 */
import { useDeferredValue, useMemo } from 'react'
import { isoDate } from '../../../../model/dates'
import type { LetterAudience, LetterLibrary } from '../../../../model/letters/letter'
import type { Letterhead } from '../../../../model/letters/letterhead'
import { sampleLetter } from '../../../../model/letters/sample-letter'
import { SAMPLE_PERSON } from '../../../../model/letters/sample-person'
import { nowBd } from '../../../core/bd-clock'
import { SERVICE_ORIGIN } from '../../../core/service-origin'
import { Button } from '../../../ui/button'
import { FullScreenDialog } from '../../../ui/full-screen-dialog'
import { PaperPages } from '../../../ui/paper/paper-pages'
import { BrandFields } from './brand-fields'
import { DetailFields } from './detail-fields'
import { LetterheadPart } from './letterhead-part'
import { useLetterhead } from './use-letterhead'

interface LetterheadSettingsProps {
  library: LetterLibrary
  audience: LetterAudience
  onClose(): void
  /** pictures are kept as they are uploaded, the design when it's saved: each time with the new letterhead */
  onSaved(letterhead: Letterhead): void
}

/** Where the paper of the company is designed, beside a letter on it. */
export function LetterheadSettings({ library, audience, onClose, onSaved }: LetterheadSettingsProps) {
  const letterhead = useLetterhead(audience, onSaved)
  const { use, busy, save, shown } = letterhead
  // Brand and details matter while at least one part is designed. With pictures for both, neither
  // section is shown.
  const isDesigned = use.header === 'design' || use.footer === 'design'
  return (
    <FullScreenDialog
      open
      onClose={onClose}
      title="Letterhead"
      subtitle={<span className="max-sm:hidden">On every letter, pay slip and certificate</span>}
      side={
        <>
          <LetterheadPart part="header" letterhead={letterhead} />
          <LetterheadPart part="footer" letterhead={letterhead} />
          {isDesigned && <BrandFields letterhead={letterhead} />}
          {isDesigned && <DetailFields letterhead={letterhead} />}
        </>
      }
      footer={
        <>
          <p className="text-compact text-muted max-sm:hidden">Pictures save as you upload them.</p>
          <span className="grow" />
          <Button variant="outline" onClick={onClose}>
            Cancel
          </Button>
          <Button
            disabled={Boolean(busy)}
            onClick={async () => {
              // Closes on a truthy answer only; otherwise the sheet stays open with the edits in
              // it.
              if (await save()) onClose()
            }}
          >
            {busy === 'save' ? 'Saving…' : 'Save letterhead'}
          </Button>
        </>
      }
    >
      <SampleOnPaper library={library} audience={shown} />
    </FullScreenDialog>
  )
}

/**
 * On large screens the width follows the height of the window, in A4 proportions: at 1041px, (1041
 * - 150) * 210 / 297 gives 630px.
 */
function SampleOnPaper({ library, audience }: Pick<LetterheadSettingsProps, 'library' | 'audience'>) {
  // Keeps typing quick: React first renders with the earlier audience, for which the memo below
  // still holds, then builds the new sample at a lower priority.
  const newest = useDeferredValue(audience)
  const paper = useMemo(() => {
    // The travel letter is preferred, even if hidden; failing that, the first template that isn't
    // hidden. With neither there is no paper, and the text below stands in its place.
    const { templates } = library
    const template =
      templates.find(({ key }) => key === 'noc-travel') ?? templates.find(({ hidden }) => !hidden)
    return (
      template &&
      sampleLetter({
        library,
        audience: newest,
        template,
        person: newest.people[0] ?? SAMPLE_PERSON,
        today: isoDate(nowBd()),
        origin: SERVICE_ORIGIN,
      })
    )
  }, [library, newest])
  if (!paper)
    return <p className="grid min-h-[300px] place-items-center text-muted">Preparing the preview…</p>
  // as large as a whole page fits beside the form
  return (
    <div className="mx-auto w-full max-w-[820px] p-4 lg:max-w-[calc((100dvh-150px)*210/297)]">
      <PaperPages paper={paper} />
    </div>
  )
}
