/** After the name of a lead that came since somebody last looked. */
export const NewBadge = () => (
  <span className="shrink-0 rounded-sm bg-violet px-1.5 font-semibold text-2xs text-on-violet leading-4">
    NEW
  </span>
)
