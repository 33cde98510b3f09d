import type { EditorProps, LetterStart } from '../late-editors'
import { CertifiedCopyWriter } from './certified-copy-writer'
import { OfficialLetterWriter } from './official-letter-writer'

/** Where an official letter, a notice or a certified copy is written and issued. */
export const LetterWriter = ({ start, ...editor }: EditorProps<LetterStart>) =>
  start.copyOf ? (
    <CertifiedCopyWriter {...editor} copyOf={start.copyOf} />
  ) : (
    <OfficialLetterWriter {...editor} template={start.template} />
  )
