import { mergeClasses } from '../../ui/merge-classes'

/** On the face of somebody who is on leave today. */
export const AwayDot = ({ className }: { className: string }) => (
  <span
    title="On leave today"
    className={mergeClasses(
      'absolute -right-0.5 -bottom-0.5 rounded-full bg-warn ring-2 ring-background',
      className,
    )}
  >
    <span className="sr-only">On leave today. </span>
  </span>
)
