import { banglaRuns } from '../../model/bangla-runs'

/** What somebody wrote in either language: its Bangla is read aloud as such, not spelt or left out. */
export const WrittenText = ({ children = '' }: { children?: string | undefined }) =>
  banglaRuns(children).map(({ text, isBangla }, place) =>
    isBangla ? (
      <span key={place} lang="bn">
        {text}
      </span>
    ) : (
      text
    ),
  )
