import { lazy, Suspense } from 'react'
import type { LetterEditorProps } from './letter-editor'

const LetterEditor = lazy(() =>
  import('./letter-editor').then(({ LetterEditor }) => ({ default: LetterEditor })),
)

/** Its code comes when somebody starts to write a letter; until then its place stays empty. */
export const LazyLetterEditor = (props: LetterEditorProps) => (
  <Suspense fallback={<div className={props.className} />}>
    <LetterEditor {...props} />
  </Suspense>
)
