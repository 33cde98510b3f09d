import { shortInitials } from '../../../model/names'

/** Beside a name: not everybody here is a colleague with a picture. */
export const Initials = ({ name }: { name: string }) => (
  <span
    aria-hidden="true"
    className="grid size-7 shrink-0 place-items-center rounded-full bg-surface font-medium text-2xs text-muted"
  >
    {shortInitials(name)}
  </span>
)
