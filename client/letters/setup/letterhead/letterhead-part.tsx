/*
 * Edits one end of the page, header or footer, as a design or as an uploaded picture. What is used
 * and which picture is stored are separate: `use[part]` decides what is shown, `pictures[part]`
 * holds the picture. Going back to a design therefore keeps the picture, and it can be chosen
 * again without another upload. Saving and removing are left to the `letterhead` that is passed
 * in.
 */
import { Trash2 } from 'lucide-react'
import type { LetterheadSlot } from '../../../../model/letters/setup-methods'
import { Button } from '../../../ui/button'
import { ActionButton } from '../../../ui/form/action-button'
import { ChoicePills } from '../../../ui/form/choice-pills'
import { StepSection } from '../../../ui/step-section'
import { usePicture } from '../use-picture'
import { FooterLayouts, HeaderLayouts } from './layout-choices'
import type { EditedLetterhead } from './use-letterhead'

interface LetterheadPartProps {
  part: LetterheadSlot
  letterhead: EditedLetterhead
}

/**
 * Advice for whoever makes the picture; nothing here measures it. Both sizes are 7.5 times as wide
 * as high: 1800 / 240 and 2400 / 320.
 */
const PARTS = {
  header: { title: 'Header', size: 'PNG or JPG, about 1800 × 240' },
  footer: { title: 'Footer', size: 'Full page width, about 2400 × 320' },
}

/** The top or the bottom of the page: one of our designs, or the company's own picture. */
export function LetterheadPart({ part, letterhead }: LetterheadPartProps) {
  const { use, design, pictures, busy, change, choose, upload, remove } = letterhead
  // One picker serves the pills, "Upload" and "Replace", and is rendered outside the conditions
  // because the pills can call `pick` while the design is showing. With no picture yet, "Your
  // picture" opens it without changing `use`; `upload` makes the switch after the save, so a
  // cancelled pick leaves the design chosen.
  const { pick, picker } = usePicture(picture => void upload(part, picture))
  const { title, size } = PARTS[part]
  // May be empty even while `use[part]` is 'upload'; the frame then says so, and there is no
  // remove button.
  const picture = pictures[part]
  return (
    <StepSection
      title={title}
      aside={
        <ChoicePills
          size="sm"
          label={title}
          items={[
            ['design', 'Design'],
            ['upload', 'Your picture'],
          ]}
          value={use[part]}
          // there is nothing to switch to before a picture is there
          onChange={next => (next === 'upload' && !picture ? pick() : choose(part, next))}
        />
      }
    >
      {use[part] === 'design' && part === 'header' && (
        <HeaderLayouts value={design.layout} onChange={layout => change({ layout })} />
      )}
      {use[part] === 'design' && part === 'footer' && (
        <FooterLayouts value={design.footer} onChange={footer => change({ footer })} />
      )}
      {use[part] === 'upload' && (
        <div className="grid gap-2.5">
          <div className="grid min-h-16 place-items-center overflow-hidden rounded-md border border-line bg-white p-2 text-[#57545c] text-compact">
            {picture ? (
              <img src={picture} alt={title} className="max-h-24 max-w-full object-contain" />
            ) : (
              'No picture yet'
            )}
          </div>
          <div className="flex items-center gap-2">
            <ActionButton disabled={Boolean(busy)} onClick={pick}>
              {busy === part ? 'Saving…' : picture ? 'Replace' : 'Upload'}
            </ActionButton>
            {picture && (
              <Button
                variant="ghost"
                size="icon"
                aria-label={`Remove the ${part} picture`}
                disabled={Boolean(busy)}
                onClick={() => remove(part)}
              >
                <Trash2 />
              </Button>
            )}
            <span className="text-compact text-muted">{size}</span>
          </div>
        </div>
      )}
      {picker}
    </StepSection>
  )
}
