/*
 * Draws one document in the sorting sheet: the suggested name and details, how ready it is, who
 * else is on it, and the ways to settle it. It keeps no state of its own; the flags come with the
 * row and each click goes to the shared sorting object. A row can thus change from suggestion to
 * hand form, to filed by you, or to a note that it was filed meanwhile, without being told
 * directly.
 */
import { Check } from 'lucide-react'
import { shortDate } from '../../../../model/dates'
import type { DocumentsBoot } from '../../../../model/documents/hub'
import { Button } from '../../../ui/button'
import { Checkbox } from '../../../ui/checkbox'
import { LinkButton } from '../../../ui/form/link-button'
import { MetaLine } from '../../../ui/layout'
import { OutsideText } from '../../../ui/outside-text'
import { SortByHandForm } from './sort-by-hand-form'
import type { Sorting } from './use-sorting'

interface SortRowProps {
  /**
   * Taken from the hook's own list, so the two can't drift apart. NonNullable is needed because
   * rows is undefined until they have loaded.
   */
  row: NonNullable<Sorting['rows']>[number]
  sorting: Sorting
  boot: DocumentsBoot
}

export function SortRow({ row, sorting, boot }: SortRowProps) {
  // The flags exclude some parts: isFiledByYou replaces the readiness line and hides the suggested
  // links, while the link to change by hand needs a choosable row whose form isn't open yet. The
  // hold may be undefined, hence the optional access below.
  const { item, hold, filed, isFiledByYou, isByHand, isChoosable, isChosen } = row
  // Here preselect only picks the wording, "Ready" or "Needs a look"; the checkbox follows
  // isChosen. The current title is struck through above the new one only if they differ, so
  // "scan-12" becoming "Lease" shows both and an unchanged name shows once.
  const { id, current, proposed, preselect, reason, money } = item
  // One busy flag serves the whole sheet, so work on one row also disables the link and undo
  // buttons of the others. That keeps two such changes from being started at once.
  const { busy, toggle, link, changeByHand, savedByHand } = sorting
  const { title, typeLabel, personName, issued, expires } = proposed
  return (
    <li className="flex gap-3 py-4 text-sm">
      <Checkbox
        aria-label={`Select ${title}`}
        disabled={!isChoosable}
        checked={isChosen}
        onCheckedChange={() => toggle(id)}
        className="mt-0.5"
      />
      <div className="grid min-w-0 grow gap-1">
        {current.title !== title && <s className="truncate text-compact text-muted">{current.title}</s>}
        <OutsideText className="block font-medium">{title}</OutsideText>
        <MetaLine
          items={[
            typeLabel,
            personName,
            issued && `issued ${shortDate(issued)}`,
            expires && `expires ${shortDate(expires)}`,
          ]}
        />
        {isFiledByYou ? (
          <p className="flex items-center gap-1.5 text-good">
            <Check className="size-4" aria-hidden="true" />
            Filed by you.
          </p>
        ) : (
          <p className="text-compact text-muted">
            <span className={preselect ? 'text-good' : 'text-warn'}>
              {preselect ? 'Ready' : 'Needs a look'}
            </span>
            {` · ${reason}`}
            {money && ' · Money will line up its proof next'}
          </p>
        )}
        {hold?.heldBy && <p className="text-compact text-muted">{hold.heldBy} is sorting this one too.</p>}
        {filed && <FiledNote row={row} sorting={sorting} label={filed.label} canUndo={filed.undo} />}
        {!isFiledByYou &&
          hold?.links.map(({ id: placement, area, label, score }) => (
            <p key={placement} className="flex items-center gap-2 text-compact">
              <span className="grow">
                Vexo suggests {area}: {label} <span className="text-muted">{score}%</span>
              </span>
              <Button variant="outline" size="sm" disabled={busy} onClick={() => link(id, placement)}>
                Link
              </Button>
            </p>
          ))}
        {isByHand && (
          <SortByHandForm
            item={item}
            boot={boot}
            onCancel={() => changeByHand('')}
            onSaved={() => savedByHand(id)}
          />
        )}
        {isChoosable && !isByHand && (
          <p>
            <LinkButton onClick={() => changeByHand(id)}>Change by hand</LinkButton>
          </p>
        )}
      </div>
    </li>
  )
}

interface FiledNoteProps extends Pick<SortRowProps, 'row' | 'sorting'> {
  label: string
  /**
   * Comes from the filing itself and governs Undo alone; going on with sorting depends on the
   * hold's canEdit instead. Either button can be there without the other.
   */
  canUndo: boolean
}

/** It left To sort while this sheet was open. */
function FiledNote({ row: { item, hold }, sorting, label, canUndo }: FiledNoteProps) {
  // Both actions take the document's id, not that of a placement, unlike link, which needs the
  // two. Without a hold only the undo can be offered, and the hint to change it elsewhere appears
  // just for documents that now sit outside the hub.
  const { busy, undo, keepSorting } = sorting
  return (
    <div role="status" className="grid gap-2 rounded-md bg-violet-soft px-3 py-2">
      <p>
        <b className="font-semibold">Vexo just filed this.</b> {label}
      </p>
      <div className="flex flex-wrap items-center gap-2">
        {canUndo && (
          <Button variant="outline" size="sm" disabled={busy} onClick={() => undo(item.id)}>
            Undo
          </Button>
        )}
        {hold?.canEdit && (
          <Button variant="ghost" size="sm" onClick={() => keepSorting(item.id)}>
            Keep sorting
          </Button>
        )}
        {hold && hold.module !== 'hub' && (
          <span className="text-compact text-muted">It's in {hold.moduleLabel} now: change it there.</span>
        )}
      </div>
    </div>
  )
}
