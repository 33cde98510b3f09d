/*
 * Offers header layout, footer style and brand beside a paper, for an owner of the state who
 * passes `design` in and takes patches through `change`. A part that uses an uploaded picture has
 * no layout to choose and is left out. Without a logo, `AddLogo` stands in for the choice of a
 * mark: it saves the file, has the company's pictures read again and then switches the mark.
 */
import { toast } from 'sonner'
import type { Letterhead, LetterheadCompany, LetterheadDesign } from '../../../../model/letters/letterhead'
import { useApp } from '../../../core/app-context'
import { ActionButton } from '../../../ui/form/action-button'
import { useStep } from '../../../ui/form/use-saving'
import { LabelledField } from '../../../ui/inputs/labelled-field'
import { saveLogo } from '../save-logo'
import { usePicture } from '../use-picture'
import { BrandChoices } from './brand-choices'
import { FooterLayouts, HeaderLayouts } from './layout-choices'

interface LetterheadChoicesProps {
  design: LetterheadDesign
  use: Letterhead['use']
  company: LetterheadCompany
  change(changes: Partial<LetterheadDesign>): void
  /** reads the company's pictures again */
  onLogo(): Promise<unknown>
}

/** The looks that somebody may want to change beside a paper; all else is in the letterhead's own sheet. */
export const LetterheadChoices = ({ design, use, company, change, onLogo }: LetterheadChoicesProps) => (
  <>
    {use.header === 'design' && (
      <LabelledField label="Header">
        <HeaderLayouts label="Header layout" value={design.layout} onChange={layout => change({ layout })} />
      </LabelledField>
    )}
    {use.footer === 'design' && (
      <LabelledField label="Footer">
        <FooterLayouts label="Footer style" value={design.footer} onChange={footer => change({ footer })} />
      </LabelledField>
    )}
    <BrandChoices
      design={design}
      company={company}
      change={change}
      withoutLogo={
        <AddLogo
          onAdded={async () => {
            // Awaited first, so that the logo has been read again before the design asks for it.
            // If the reading fails, the mark stays as it was.
            await onLogo()
            change({ mark: 'logo' })
          }}
        />
      }
    />
  </>
)

function AddLogo({ onAdded }: { onAdded(): Promise<unknown> }) {
  const { user } = useApp()
  const { busy, step } = useStep()
  const { pick, picker } = usePicture(
    picture =>
      void step('logo', async () => {
        // In this order a failed save neither reloads anything nor reports success.
        await saveLogo(picture)
        await onAdded()
        toast.success('Logo saved.')
      }),
  )
  // Must stay below the hooks, which React needs to run in the same order on each render.
  if (user.role !== 'owner')
    return <p className="text-compact text-muted">The name (an owner adds the logo)</p>
  return (
    <>
      <ActionButton disabled={Boolean(busy)} onClick={pick}>
        {busy ? 'Saving…' : 'Add your logo'}
      </ActionButton>
      {picker}
    </>
  )
}
