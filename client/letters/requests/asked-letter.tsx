import type { LetterRequest } from '../../../model/letters/requests'
import { OutsideText } from '../../ui/outside-text'

/** What somebody asked for: the name of a letter, or their own words for it. */
export const AskedLetter = ({
  request: { custom, details, templateName, written },
}: {
  request: LetterRequest
}) => (
  <>
    {custom ? <OutsideText>{details.what}</OutsideText> : templateName}
    {written && ` to ${written.person}`}
  </>
)
