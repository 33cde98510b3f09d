/*
 * Connects the brand choices to the letterhead being edited, and fills the place of the mark while
 * the company has no logo. Once `uploadLogo` has set the logo, `BrandChoices` shows the real
 * choice instead of `NoLogo`.
 */
import { useApp } from '../../../core/app-context'
import { LinkButton } from '../../../ui/form/link-button'
import { StepSection } from '../../../ui/step-section'
import { usePicture } from '../use-picture'
import { BrandChoices, MarkChoice } from './brand-choices'
import type { EditedLetterhead } from './use-letterhead'

/** What makes the paper the company's own. */
export const BrandFields = ({ letterhead }: { letterhead: EditedLetterhead }) => (
  <StepSection title="Brand">
    <BrandChoices {...letterhead} withoutLogo={<NoLogo letterhead={letterhead} />} />
  </StepSection>
)

/**
 * The pills are fixed at "name" for display; `design.mark` stays as it is. Any running step
 * disables the link, but its text changes for the logo's own step alone.
 */
function NoLogo({ letterhead: { busy, uploadLogo } }: { letterhead: EditedLetterhead }) {
  const { user } = useApp()
  const { pick, picker } = usePicture(picture => void uploadLogo(picture))
  return (
    <>
      <MarkChoice value="name" disabled />
      <p className="mt-2 text-compact text-muted">
        {user.role === 'owner' ? (
          <>
            No logo yet.{' '}
            <LinkButton disabled={Boolean(busy)} onClick={pick}>
              {busy === 'logo' ? 'Saving…' : 'Upload logo'}
            </LinkButton>
            {picker}
          </>
        ) : (
          'An owner adds the company logo (here, or in Compliance › Tools).'
        )}
      </p>
    </>
  )
}
