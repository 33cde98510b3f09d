/*
 * Turns one typed line into an item. The text is the main state: on every render it is parsed
 * anew, the result is previewed under the box, and the same result is what gets submitted through
 * useAddItem. The team is settled before parsing, because the labels that can be recognised depend
 * on it. Defaults from the surrounding place pass through openDefaults first, so a closed team or
 * an unseen project never reaches the save.
 */
import { ArrowUp, FolderKanban, Plus, Sparkles } from 'lucide-react'
import { type RefObject, useState } from 'react'
import { firstName } from '../../../model/names'
import type { ProjectsBoot } from '../../../model/projects/boot'
import { priorityName } from '../../../model/projects/work'
import { findById } from '../../core/find-by-id'
import { Button } from '../../ui/button'
import { NativeSelect } from '../../ui/form/native-select'
import { Kbd } from '../../ui/kbd'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { useIsPhone } from '../../ui/use-media'
import { DueChip } from '../glyphs/due-chip'
import { LabelChip } from '../glyphs/label-chip'
import { PersonAvatar } from '../glyphs/person-avatar'
import { PriorityIcon } from '../glyphs/priority-icon'
import { parseQuickAdd, type QuickAddResult } from '../lib/quick-add'
import { workTeams } from '../lib/work-teams'
import { offeredLabels } from '../pickers/label-choice'
import { type ItemDefaults, openDefaults } from './item-defaults'
import { useAddItem } from './use-add-item'

interface QuickAddProps {
  boot: ProjectsBoot
  /**
   * Taken as a wish: the component works with what openDefaults leaves of it.
   */
  defaults: ItemDefaults
  placeholder?: string
  onAdded?(added: { id: string; key?: string }): void
  autoFocus?: boolean
  /** of a page on which C leads here */
  inputRef?: RefObject<HTMLInputElement | null>
  compact?: boolean
}

/**
 * Measured on the title that parsing leaves, not on the raw line: “Broken link #problem” counts as
 * “Broken link”, 11 characters.
 */
const SHORTEST_TITLE = 2

/** A sentence becomes an item: who, when and what sort of thing it is are read out of it. */
export function QuickAdd({
  boot,
  defaults: given,
  placeholder = 'Add something to do, like “Call the bank on Friday”',
  onAdded,
  autoFocus = false,
  inputRef,
  compact = false,
}: QuickAddProps) {
  const [text, setText] = useState('')
  // Has to come before useTeam: once a closed team is dropped here, teamId is undefined, and the
  // person's own team takes over.
  const defaults = openDefaults(boot, given)
  const [team, setTeam] = useTeam(boot, defaults.teamId)
  const isPhone = useIsPhone()
  const teams = workTeams(boot)
  // several teams may have a label of that name
  const known = { ...boot, labels: offeredLabels(boot, team ?? '') }
  // A line of blanks isn't parsed at all, which hides the preview and disables Add. Choosing
  // another team reads the line again with that team's labels.
  const typed = text.trim() ? parseQuickAdd(text, known, boot.today) : undefined
  const canAdd = !!typed && typed.title.length >= SHORTEST_TITLE
  const addItem = useAddItem(boot, { defaults, teamId: team, ...(onAdded && { onAdded }) })

  // Used by Enter and by the button. The parsed line is held by this closure, so clearing the box
  // first loses nothing, and the next item can be typed while this one is being saved.
  const submit = async () => {
    // Enter reaches this even while the button is disabled, so the check is needed here as well.
    if (!canAdd) return
    setText('')
    // what was typed meanwhile stays
    if (!(await addItem(typed))) setText(now => now || text)
  }
  return (
    <div
      className={mergeClasses(
        'rounded-lg border border-line bg-card focus-within:border-line-strong',
        !compact && 'mb-4',
      )}
    >
      <div className={mergeClasses('flex items-center gap-2 pr-2 pl-3', compact ? 'h-9' : 'h-11')}>
        <Plus className="size-4 shrink-0 text-muted" aria-hidden="true" />
        <input
          ref={inputRef}
          aria-label="Add an item"
          placeholder={isPhone ? 'Add something to do…' : placeholder}
          enterKeyHint="done"
          autoComplete="off"
          // biome-ignore lint/a11y/noAutofocus: it opened by a press that asks for typing
          autoFocus={autoFocus}
          value={text}
          onChange={event => setText(event.target.value)}
          onKeyDown={event => {
            // While an input method is composing, Enter and Escape belong to it: confirming a
            // Japanese word must not add a half-written item.
            if (event.nativeEvent.isComposing) return
            // Clears and leaves the box. The event still bubbles, so the wrapper of AddHereButton
            // sees the same key and closes.
            if (event.key === 'Escape') {
              setText('')
              event.currentTarget.blur()
            }
            if (event.key !== 'Enter') return
            event.preventDefault()
            void submit()
          }}
          className="h-full min-w-0 grow bg-transparent text-base outline-none placeholder:text-faint sm:text-sm"
        />
        {!defaults.teamId && teams.length > 1 && (
          <NativeSelect
            aria-label="Team"
            title="Team"
            value={team}
            onChange={setTeam}
            className="h-7 w-auto text-xs"
          >
            {teams.map(({ id, key }) => (
              <option key={id} value={id}>
                {key}
              </option>
            ))}
          </NativeSelect>
        )}
        {!compact && inputRef && !text && (
          <span title="Press C anywhere in the list" className="max-lg:hidden">
            <Kbd>C</Kbd>
          </span>
        )}
        <Button size="sm" aria-label="Add" disabled={!canAdd} onClick={() => void submit()} className="h-7">
          {isPhone ? <ArrowUp /> : 'Add'}
        </Button>
      </div>
      {typed && <Understood boot={boot} typed={typed} />}
    </div>
  )
}

/** The one it stands in, or the one that was chosen last. */
function useTeam(boot: ProjectsBoot, given: string | undefined) {
  // Settles the team in this order: the given one, the chosen one if it is still among the work
  // teams, the home team, the first team. The result is undefined when there is none at all.
  const teams = workTeams(boot)
  // Starts as '', which stands for no choice yet. It outlives a submit, so several items in a row
  // go to the same team.
  const [chosen, choose] = useState('')
  // The home team may not be among the teams that take work, hence the first one as a substitute.
  const home = findById(teams, boot.me.homeTeam) ?? teams[0]
  return [given || findById(teams, chosen)?.id || home?.id, choose] as const
}

/** What was read out of the line, before it is added. */
function Understood({ boot, typed }: { boot: ProjectsBoot; typed: QuickAddResult }) {
  const { assigneeId = '', labelIds, priority, due, projectId = '' } = typed
  // A line with nothing but a title has nothing to show, so the strip under the box stays away.
  if (!assigneeId && !labelIds.length && !priority && !due && !projectId) return null
  // An id that isn't among the people simply shows no avatar.
  const person = findById(boot.people, assigneeId)
  return (
    <div className="flex flex-wrap items-center gap-x-3 gap-y-1 border-line border-t px-3 py-2 text-xs">
      <Sparkles className="size-3.5 text-violet" aria-hidden="true" />
      {person && (
        <span className="flex items-center gap-1">
          <PersonAvatar person={person} size={14} />
          {firstName(person.name)}
        </span>
      )}
      {priority !== undefined && (
        <span className="flex items-center gap-1">
          <PriorityIcon priority={priority} size={12} />
          {priorityName(priority)}
        </span>
      )}
      {due && <DueChip due={due} today={boot.today} />}
      {[...new Set(labelIds)].flatMap(id => {
        // Looked up among all labels of boot. An unknown id yields an empty array, which flatMap
        // drops, and the Set before it keeps the React keys unique.
        const label = findById(boot.labels, id)
        return label ? <LabelChip key={id} label={label} small /> : []
      })}
      {projectId && (
        <span className="flex items-center gap-1">
          <FolderKanban className="size-3.5 text-muted" aria-hidden="true" />
          <OutsideText>{findById(boot.projects, projectId)?.name}</OutsideText>
        </span>
      )}
    </div>
  )
}
