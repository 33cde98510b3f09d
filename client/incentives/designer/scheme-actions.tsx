/*
 * Two sets of controls for the scheme designer, both driven by the `design` object that they are
 * given: they read its flags and hand clicks back to it, keeping no state of their own. The first
 * becomes a delete button, a menu or nothing at all, depending on the scheme's status and the
 * rights. The second saves, and publishes or shows a badge instead.
 */
import { Check, MoreHorizontal, Trash2 } from 'lucide-react'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { ICON_BUTTON } from '../../ui/toolbar'
import type { SchemeDesign } from './use-scheme'

/** What few people do with a scheme: for a draft to delete it, else to stop it or to take something back. */
export function SchemeMenu({ design }: { design: SchemeDesign }) {
  const { scheme, canPublish } = design
  if (!scheme) return null
  if (scheme.status === 'Draft')
    return (
      <button
        type="button"
        aria-label="Delete this draft"
        title="Delete this draft"
        className={ICON_BUTTON}
        onClick={design.deleteDraft}
      >
        <Trash2 />
      </button>
    )
  // The two are tested apart: stopping goes by the status, taking back by `retiredFrom`, so an
  // Active scheme with such a month offers both.
  const canStop = canPublish && scheme.status === 'Active'
  const canCarryOn = canPublish && Boolean(scheme.retiredFrom)
  // Mirrors the conditions of the three items below, so that the trigger can't open an empty menu.
  // A new item needs its condition here too.
  if (!scheme.hasDraft && !canStop && !canCarryOn) return null
  return (
    <DropdownMenu>
      <DropdownMenuTrigger aria-label="More" className={ICON_BUTTON}>
        <MoreHorizontal />
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end">
        {scheme.hasDraft && (
          <DropdownMenuItem onSelect={design.discard}>Throw away unpublished changes</DropdownMenuItem>
        )}
        {canStop && (
          <DropdownMenuItem className="text-bad" onSelect={() => design.setDialog('stop')}>
            Stop this scheme…
          </DropdownMenuItem>
        )}
        {canCarryOn && <DropdownMenuItem onSelect={design.takeBackStop}>Take back the stop</DropdownMenuItem>}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

export function SaveAndPublish({ design }: { design: SchemeDesign }) {
  // Publish doesn't wait for a save: it stays enabled while `isUnsaved`, and for a new scheme
  // without a record.
  const { scheme, isUnsaved, isBusy, canPublish } = design
  return (
    <>
      <Button
        variant="outline"
        disabled={!isUnsaved || isBusy}
        onClick={design.save}
        className={isUnsaved ? undefined : 'max-sm:hidden'}
      >
        Save<span className="-ml-1 max-sm:hidden">draft</span>
      </Button>
      {canPublish ? (
        <Button disabled={isBusy || scheme?.status === 'Retired'} onClick={design.publish}>
          <Check />
          Publish
        </Button>
      ) : (
        <Badge className="max-sm:hidden">An owner publishes</Badge>
      )}
    </>
  )
}
