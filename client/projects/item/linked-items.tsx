/*
 * Shows how an item relates to others and lets an editor add or remove such links. Both go to the
 * same server call, whose last argument says whether the link is made or undone, and the item is
 * then reloaded, so the list shown is what the server returned. Whether the form is open and which
 * kind is chosen are kept in LinkedItems; LinkForm holds just the typed key.
 */
import { X } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { ItemDetail, ItemRelation, RelationChoice } from '../../../model/projects/item'
import type { WorkItem } from '../../../model/projects/work'
import { errorOr } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { NativeSelect } from '../../ui/form/native-select'
import { Input } from '../../ui/input'
import { OutsideText } from '../../ui/outside-text'
import { StatusIcon } from '../glyphs/status-icon'
import { categoryOf } from '../lib/item-state'
import { isFinished } from '../quick-add/new-item'
import { ItemSection } from './item-section'

interface LinkedItemsProps {
  boot: ProjectsBoot
  item: ItemDetail
  readOnly: boolean
  reload(): Promise<void>
  onOpen(item: Pick<WorkItem, 'id'>): void
}

/**
 * Worded from the side of the item on the page, so a duplicate has two labels, depending on which
 * of the two is being looked at.
 */
const RELATION_LABELS: Record<ItemRelation['kind'], string> = {
  blocks: 'Blocks',
  blocked: 'Blocked by',
  related: 'Related to',
  duplicates: 'Duplicate of',
  duplicated: 'Duplicated by',
}
/**
 * What can be chosen when linking. There is a single choice for duplicates, against two kinds in
 * the list.
 */
const CHOICES: Record<RelationChoice, string> = {
  related: 'Related to',
  blocks: 'Blocks',
  blocked: 'Blocked by',
  duplicate: 'Duplicate of',
}
/**
 * The server call takes a choice and not a kind, so both directions of a duplicate become
 * "duplicate"; the other three have the same name in both.
 */
const choiceOf = (kind: ItemRelation['kind']): RelationChoice =>
  kind === 'duplicates' || kind === 'duplicated' ? 'duplicate' : kind

export function LinkedItems({ boot, item, readOnly, reload, onOpen }: LinkedItemsProps) {
  const [isLinking, setLinking] = useState(false)
  // Kept outside the form, so the chosen kind is still there when the form is closed and opened
  // again, while the typed key starts empty.
  const [kind, setKind] = useState<RelationChoice>('related')
  const { relations } = item
  if (readOnly && !relations.length) return null
  // One unfinished blocker is enough for the warning. Items that this one blocks don't count, and
  // neither do blockers that are finished.
  const waits = relations.some(({ kind, issue }) => kind === 'blocked' && !isFinished(issue))

  // Has to pass the same choice the link was made with, which choiceOf works out from the kind.
  const unlink = async ({ kind, issue }: ItemRelation) => {
    try {
      await rpc('projects.issue.relate', item.id, issue.id, choiceOf(kind), false)
      await reload()
    } catch (error) {
      toast.error(errorOr(error, "Couldn't remove the link."))
    }
  }
  // A row's key joins the kind and the other item's id, since the id alone would clash if two
  // items were linked in two ways. The example key uses the first team, or OPS if there are no
  // teams, giving OPS-12.
  return (
    <ItemSection
      title="Linked items"
      add={!readOnly && !isLinking ? { label: 'Link an item', onClick: () => setLinking(true) } : undefined}
    >
      {waits && (
        <p className="mb-2 rounded-md bg-warn-soft px-3 py-2 text-warn text-xs">
          Waiting on something else: it can't finish until the items it's blocked by are done.
        </p>
      )}
      <ul className="grid gap-0.5">
        {relations.map(relation => (
          <li key={`${relation.kind} ${relation.issue.id}`} className="flex items-center text-sm">
            <button
              type="button"
              onClick={() => onOpen(relation.issue)}
              className="flex min-h-9 min-w-0 grow items-center gap-2 rounded-md px-2 text-left hover:bg-hover"
            >
              <span
                className={`w-24 shrink-0 text-xs ${relation.kind === 'blocked' ? 'text-warn' : 'text-muted'}`}
              >
                {RELATION_LABELS[relation.kind]}
              </span>
              <StatusIcon cat={categoryOf(boot, relation.issue)} size={13} />
              <span className="num shrink-0 text-muted text-xs">{relation.issue.key}</span>
              <OutsideText className="truncate">{relation.issue.title}</OutsideText>
            </button>
            {!readOnly && (
              <button
                type="button"
                aria-label="Remove the link"
                title="Remove the link"
                onClick={() => void unlink(relation)}
                className="hit grid size-7 place-items-center rounded-sm text-muted hover:bg-hover"
              >
                <X className="size-3.5" aria-hidden="true" />
              </button>
            )}
          </li>
        ))}
      </ul>
      {isLinking && (
        <LinkForm
          item={item}
          kind={kind}
          onKind={setKind}
          example={`${boot.teams[0]?.key ?? 'OPS'}-12`}
          onClose={() => setLinking(false)}
          reload={reload}
        />
      )}
    </ItemSection>
  )
}

interface LinkFormProps {
  item: ItemDetail
  kind: RelationChoice
  onKind(kind: RelationChoice): void
  example: string
  onClose(): void
  reload(): Promise<void>
}

function LinkForm({ item, kind, onKind, example, onClose, reload }: LinkFormProps) {
  const [key, setKey] = useState('')
  // The other item is named by the key somebody typed, where unlink passes an id.
  const link = async () => {
    try {
      await rpc('projects.issue.relate', item.id, key.trim(), kind, true)
      // Reached only when the server took the link. If it refuses, the form stays open with the
      // key in it, ready to be corrected.
      onClose()
      await reload()
    } catch (error) {
      toast.error(errorOr(error, "Couldn't link them."))
    }
  }
  return (
    <form
      className="mt-2 flex flex-wrap items-center gap-2"
      onSubmit={event => {
        event.preventDefault()
        // A key of nothing but spaces is not sent; the button is disabled by the same test.
        if (key.trim()) void link()
      }}
    >
      <NativeSelect
        aria-label="How they are linked"
        value={kind}
        onChange={value => onKind(value as RelationChoice)}
        className="h-9 w-36"
      >
        {Object.entries(CHOICES).map(([value, name]) => (
          <option key={value} value={value}>
            {name}
          </option>
        ))}
      </NativeSelect>
      <Input
        autoFocus
        aria-label="The other item's key"
        placeholder={`Its key, like ${example}`}
        value={key}
        onChange={event => setKey(event.target.value)}
        className="h-9 w-44 grow"
      />
      <Button type="submit" disabled={!key.trim()}>
        Link
      </Button>
      <Button variant="ghost" onClick={onClose}>
        Cancel
      </Button>
    </form>
  )
}
