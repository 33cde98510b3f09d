import { mergeClasses } from './merge-classes'
import { Shimmer } from './shimmer'

/** What the assistant is doing, while it does it. */
export const WorkingLabel = ({ className, children }: { className?: string; children: string }) => (
  <span key={children} className={mergeClasses('vexo-working', className)}>
    <Shimmer>{`${children}…`}</Shimmer>
  </span>
)
