/**
 * Shows a stage's number in a round badge, hidden from screen readers.
 */
export const StageNumber = ({ n }: { n: number }) => (
  <span
    aria-hidden="true"
    className="num grid size-5 shrink-0 place-items-center rounded-full bg-surface font-semibold text-2xs"
  >
    {n}
  </span>
)
