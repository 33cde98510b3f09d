/*
 * Shows the company's shared letterhead and edits how one contract uses it. Two kinds of change
 * meet here: an upload replaces a picture for every document and needs canSign, while the
 * switches, the page choice and the margin alter only this draft's layout and need canChange. An
 * upload is saved on the server and then announced through onShared; layout edits go through
 * change.
 */
import { useMemo } from 'react'
import { toast } from 'sonner'
import type { ContractLayout } from '../../../model/hiring/contracts'
import { letterheadPreviewPage } from '../../../model/letters/letterhead-preview-page'
import { PICTURE_BYTES } from '../../../model/letters/picture-sizes'
import type { LetterheadSlot } from '../../../model/letters/setup-methods'
import { rpc } from '../../core/rpc'
import { savePicture, usePicture } from '../../letters'
import { ActionButton } from '../../ui/form/action-button'
import { ChoicePills } from '../../ui/form/choice-pills'
import { useStep } from '../../ui/form/use-saving'
import { InfoTip } from '../../ui/info-tip'
import { LabelledField } from '../../ui/inputs/labelled-field'
import { ToggleRow } from '../../ui/inputs/toggle-row'
import { PaperPages } from '../../ui/paper/paper-pages'
import type { ToolProps } from './tool-props'

/**
 * The keys double as the slots that uploads are saved under and sources are read from, which is
 * why they are cast to LetterheadSlot below.
 */
const PARTS = { header: 'Header', footer: 'Footer' } as const

/** The company's letterhead, and how this contract uses it. */
export function LetterheadPanel({ editing, library, onShared }: ToolProps) {
  const { draft, change, canChange } = editing
  const { layout } = draft
  const { letterhead, company, canSign } = library
  // Spreads the present layout under the new part, because change receives a whole layout. Moving
  // the margin to 25 passes on the same header, footer and pages; without the spread they would be
  // missing.
  const set = (part: Partial<ContractLayout>) => change({ layout: { ...layout, ...part } })
  // The page is built again only when the letterhead or the company changes, so dragging the
  // margin slider doesn't rebuild it.
  const paper = useMemo(() => letterheadPreviewPage(letterhead, company), [letterhead, company])
  return (
    <>
      <section aria-label="The company letterhead" className="rounded-md border border-line p-3">
        <h3 className="mb-2 font-medium text-sm">The company letterhead</h3>
        <div inert className="mx-auto mb-3 w-40 overflow-hidden rounded-sm border border-line">
          <PaperPages paper={paper} />
        </div>
        <ul className="grid gap-2">
          {Object.entries(PARTS).map(([part, label]) => (
            <li key={part} className="flex flex-wrap items-center gap-x-3 gap-y-1 text-compact">
              <span className="font-medium">{label}</span>
              <span className="grow text-muted">{sourceOf(letterhead, part as LetterheadSlot)}</span>
              {canSign && <UploadPart part={part as LetterheadSlot} onSaved={onShared} />}
            </li>
          ))}
        </ul>
      </section>
      <p className="text-compact text-muted">
        The same letterhead as every letter (Documents › Letter settings). PNG or JPG, wide and short.
      </p>
      <ToggleRow
        label="Letterhead header"
        hint="At the top of the page"
        on={layout.header}
        disabled={!canChange}
        onChange={header => set({ header })}
      />
      <ToggleRow
        label="Letterhead footer"
        hint="Across the bottom of the page"
        on={layout.footer}
        disabled={!canChange}
        onChange={footer => set({ footer })}
      />
      <LabelledField isSmall label="Print it on">
        <ChoicePills
          label="Letterhead pages"
          dropdown={false}
          disabled={!canChange}
          items={[
            ['all', 'Every page'],
            ['first', 'First page only'],
          ]}
          value={layout.pages}
          onChange={pages => set({ pages })}
        />
      </LabelledField>
      <div>
        <p className="flex items-center gap-1 font-medium text-compact">
          Page margin: {layout.margin} mm
          <InfoTip label="About the page margin">
            Wider margins suit pre-printed letterhead paper; 20 mm is standard.
          </InfoTip>
        </p>
        <input
          type="range"
          aria-label="Page margin in millimetres"
          min={12}
          max={35}
          value={layout.margin}
          disabled={!canChange}
          onChange={event => set({ margin: Number(event.target.value) })}
          className="mt-2 w-full accent-violet"
        />
      </div>
    </>
  )
}

/**
 * An uploaded picture is checked first, so it is named even where a design exists. Without an
 * upload, the design comes next and the company details are the fallback.
 */
function sourceOf({ use, design }: ToolProps['library']['letterhead'], part: LetterheadSlot) {
  if (use[part] === 'upload') return 'Your picture'
  return design ? 'Designed in Documents' : 'From the company details'
}

/**
 * Each slot has its own picker and busy state, so saving a header doesn't disable the footer's
 * button.
 */
function UploadPart({ part, onSaved }: { part: LetterheadSlot; onSaved(): void }) {
  const { busy, step } = useStep()
  // The callback runs with the picture somebody picked. The picker element has to be rendered
  // along with the button, as it is below.
  const { pick, picker } = usePicture(picture =>
    step('save', async () => {
      // The helper passes the picture's content to the callback, which puts the slot in front of
      // it for the server call. PICTURE_BYTES is handed over as the limit.
      await savePicture(picture, { most: PICTURE_BYTES }, (...content) =>
        rpc('docs.letterhead.save', part, ...content),
      )
      // Reached only once the save has gone through; a rejected save skips both the message and
      // onSaved.
      toast.success(`New letterhead ${part} saved for every document`)
      onSaved()
    }),
  )
  return (
    <>
      <ActionButton disabled={Boolean(busy)} onClick={pick}>
        {busy ? 'Saving…' : `Upload a new ${part}`}
      </ActionButton>
      {picker}
    </>
  )
}
