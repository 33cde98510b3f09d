/**
 * Draws a small 'in' badge in the surrounding text colour, hidden from screen readers.
 */
export const LinkedInMark = () => (
  <span
    aria-hidden="true"
    className="grid size-4 place-items-center rounded-[3px] bg-current font-bold text-2xs leading-none"
  >
    <span className="text-background">in</span>
  </span>
)
