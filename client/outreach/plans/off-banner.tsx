/*
 * Tells that outreach is switched off and that building plans still works. An admin gets the whole
 * banner as a button to the setup page; others get the same words as a plain status.
 */
import { ChevronRight, CirclePause } from 'lucide-react'
import { useApp } from '../../core/app-context'

const LOOK =
  'mb-5 flex w-full items-center gap-3 rounded-lg bg-warn-soft px-4 py-3 text-left text-sm text-warn'

/** Nothing goes out: whoever can change that gets there with one press. */
export function OutreachOffBanner({ isAdmin }: { isAdmin: boolean }) {
  const { go } = useApp()
  // Shared by both forms of the banner, so that only the ending of the sentence depends on who
  // reads it.
  const said = (
    <>
      <CirclePause aria-hidden="true" className="size-5 shrink-0" />
      <span className="min-w-0 grow">
        <b className="font-semibold">Outreach is off.</b> Plans can be built and people added, but nothing is
        sent or called until {isAdmin ? 'you switch it on' : 'an owner switches it on'}.
      </span>
    </>
  )
  // Without the right to switch it on there is nothing to press, so no button is drawn and the
  // text is announced as a status.
  if (!isAdmin)
    return (
      <div role="status" className={LOOK}>
        {said}
      </div>
    )
  return (
    <button
      type="button"
      className={`${LOOK} transition-opacity hover:opacity-85`}
      onClick={() => go('outreach.setup')}
    >
      {said}
      <span className="flex shrink-0 items-center gap-1 font-medium">
        Set up <ChevronRight aria-hidden="true" className="size-4" />
      </span>
    </button>
  )
}
