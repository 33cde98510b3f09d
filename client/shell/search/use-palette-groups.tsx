/*
 * Gathers the palette's rows from what the modules registered, the team, the stored recent picks
 * and the service's answer, and has rankGroups put them in order. People are ranked first and
 * alone, because whether any of them match decides if the service's own people are shown. The
 * second ranking takes in all the groups. Rows that lead to a page or start something close the
 * palette first, while a recent text just fills the field.
 */
import { ArrowRight, Keyboard, ListChecks, type LucideIcon, Plus, Route } from 'lucide-react'
import { useState } from 'react'
import type { Boot } from '../../../model/shell/boot'
import type { SearchHit } from '../../../model/shell/search'
import { type Go, useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import { byPlace } from '../../core/lazy-parts'
import { allModules } from '../../core/registered-modules'
import { Avatar } from '../../ui/avatar'
import { currentTourPage, startTour, tourFor } from '../../ui/tours'
import { navigation } from '../app/registry'
import { entryTo } from '../navigation/navigation'
import { useIsOffered } from '../navigation/use-nav'
import { useStart } from '../start/start-context'
import { PaletteLine } from './palette-line'
import { type PaletteRow, rankGroups } from './rank-groups'
import { forgetResult, recentResults, recentTexts, rememberSearchPick } from './recent-searches'
import { foundGroups, recentGroup, SEARCHING } from './record-groups'
import { useSearch } from './use-search'

interface PaletteOptions {
  typed: string
  setTyped(text: string): void
  close(): void
  /** what had the focus is gone */
  onRemoved(): void
  openShortcuts(): void
}

/**
 * Gathered once, when this module loads, so the modules have to be registered by then. What this
 * person may see is filtered in each render. The sort works on the new array from flatMap and
 * leaves the modules' own lists alone.
 */
const actions = allModules()
  .flatMap(({ search }) => search?.actions ?? [])
  .sort(byPlace)
const places = allModules()
  .flatMap(({ search }) => search?.pages ?? [])
  .sort(byPlace)

/** Everything the palette offers for the typed text: records, things to do, help, pages and people. */
export function usePaletteGroups({ typed, setTyped, close, onRemoved, openShortcuts }: PaletteOptions) {
  const { go, allows } = useApp()
  const { playTour, setChecklist } = useStart()
  const isOffered = useIsOffered()
  const team = useAuth()?.boot.team ?? []
  const search = useSearch(typed)
  // Storage is read at the first render and again after a removal, not at each letter typed.
  const [recent, setRecent] = useState(readRecent)

  const open: Go = (page, params) => {
    close()
    go(page, params)
  }
  const pick = (hit: SearchHit) => {
    // Remembered before the palette closes, together with the text that led here. For a pick from
    // the recent list the field is blank, so the record moves to the front and no text is added.
    rememberSearchPick(hit, typed)
    open(hit.page, hit.params)
  }
  const remove = (hit: SearchHit) => {
    // Storage changes first and is then read afresh. Forgetting the last record clears the texts
    // as well, and this way they leave the screen with it.
    forgetResult(hit)
    setRecent(readRecent())
    onRemoved()
  }
  /** what opens over the page waits until the palette has gone */
  const start = (action: () => void) => () => {
    close()
    setTimeout(action, 180)
  }
  // The rows need just the right to the directory, so whoever may not open profiles lands there
  // instead.
  const openPerson = (pid: string) =>
    allows('people.profile') ? open('people.profile', { id: pid }) : open('people.directory')

  // The group that comes back no longer has its limit, but its rows are already cut to 50. Ranking
  // it again below with the same text keeps its order.
  const people = rankGroups(
    [
      {
        heading: 'People',
        most: 50,
        rows: allows('people.directory') ? team.map(one => personRow(one, () => openPerson(one.pid))) : [],
      },
    ],
    typed,
  )
  // who is shown below isn't shown twice; by number or address only the service finds people
  const found = search.groups.filter(({ key }) => key !== 'people' || !people.length)
  // Blank text brings the recent picks; anything else brings what was found, with the line about
  // searching while an answer is awaited. Recent records are filtered before the cut to five, so
  // those this person may not open don't take up places.
  const records = typed.trim()
    ? [...foundGroups(found, allows, pick), ...(search.busy ? [SEARCHING] : [])]
    : [
        recentGroup({
          texts: recent.texts.slice(0, 3),
          hits: recent.hits.filter(({ page }) => allows(page)).slice(0, 5),
          search: setTyped,
          pick,
          remove,
        }),
      ]
  // Without text the groups stand in the order written here, since each scores the same. With text
  // the best match decides, and this order just settles ties. A group with no rows left is
  // dropped, so an empty Recent shows no heading.
  const groups = rankGroups(
    [
      ...records,
      {
        heading: 'Do',
        rows: actions
          .filter(isOffered)
          .map(({ label, words, page, params, start: action }) =>
            plainRow(Plus, label, action ? start(action) : () => open(page, params), words),
          ),
      },
      {
        heading: 'Help',
        rows: [
          ...(tourFor(currentTourPage()) ? [plainRow(Route, 'Tour this page', start(startTour))] : []),
          plainRow(
            Route,
            'Show me around VexoKX',
            start(() => playTour('app')),
          ),
          plainRow(
            ListChecks,
            'Getting started',
            start(() => setChecklist(true)),
          ),
          plainRow(Keyboard, 'Keyboard shortcuts', start(openShortcuts)),
        ],
      },
      {
        heading: 'Go to',
        rows: places
          .filter(isOffered)
          .map(({ label, words, page, params }) =>
            plainRow(entryTo(navigation, page)?.icon ?? ArrowRight, label, () => open(page, params), words),
          ),
      },
      ...people,
    ],
    typed,
  )
  return { groups, search }
}

/**
 * Both lists are read together, since forgetting a record can change the texts too.
 */
const readRecent = () => ({ hits: recentResults<SearchHit>(), texts: recentTexts() })

/** What stands after a colon explains the rest. */
function plainRow(Icon: LucideIcon, label: string, select: () => void, words = ''): PaletteRow {
  // Splits before the colon, so it stays with the explanation: Schedule: who works when gives
  // Schedule and then the rest in a muted colour. A label without one leaves about undefined. The
  // whole label is also the id, so two rows with the same label would be marked together.
  const [name, about] = label.split(/(?=: )/)
  return {
    id: label,
    match: label,
    words,
    select,
    draw: () => (
      <PaletteLine icon={<Icon />}>
        {name}
        {about && <span className="text-muted">{about}</span>}
      </PaletteLine>
    ),
  }
}

/**
 * There are no words here, so rankGroups takes the plain score of name and title. The rows of
 * plainRow have at least an empty text, which is enough for them to be tried word by word as well.
 */
const personRow = ({ pid, name, title }: Boot['team'][number], select: () => void): PaletteRow => ({
  id: pid,
  match: `${name} ${title}`,
  select,
  // Runs for the rows that are left after ranking, so a large team costs no avatars beyond the 50
  // shown.
  draw: () => (
    <>
      <PaletteLine icon={<Avatar id={pid} name={name} size={24} />}>{name}</PaletteLine>
      <span className="max-w-[45%] shrink-0 truncate text-muted text-xs">{title}</span>
    </>
  ),
})
