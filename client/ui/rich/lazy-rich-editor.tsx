import { lazy, Suspense } from 'react'
import { Skeleton } from '../skeletons'
import type { RichEditorProps } from './rich-editor'

const RichEditor = lazy(() => import('./rich-editor').then(({ RichEditor }) => ({ default: RichEditor })))

/** Writing takes more code than reading: it comes when somebody starts to write. */
export function LazyRichEditor({ height = 320, ...props }: RichEditorProps & { height?: number }) {
  return (
    <Suspense fallback={<Skeleton className="rounded-lg" style={{ height }} />}>
      <RichEditor {...props} />
    </Suspense>
  )
}
