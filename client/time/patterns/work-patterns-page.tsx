/*
 * Loads the work patterns board and shows it in three views: the patterns, who is on which, and
 * the rules. `Patterns` holds what is open on top of the views: the detail, the assign dialog and
 * the wizard. Each has its own piece of state, where `undefined` means closed. Whatever changes
 * data calls `reload`, which fetches the board again for all views at once.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { NotLoaded } from '../../ui/not-loaded'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { Tabs } from '../../ui/tabs'
import { ToolbarRow } from '../../ui/toolbar'
import { SeeItInLink, SetupSectionHeader } from '../setup/pieces'
import { type Assigning, AssignPatternDialog } from './assign-pattern-dialog'
import { type PatternsBoard, readBoard } from './board'
import { PatternDetail } from './pattern-detail'
import { ALL, patternFilters } from './pattern-filters'
import { PatternsView } from './patterns-view'
import { RuleList } from './rule-list'
import { WhoIsOnWhat } from './who-is-on-what'
import type { WizardStart } from './wizard/pattern-draft'
import { PatternWizard } from './wizard/pattern-wizard'

/**
 * Shared by the loading and the loaded page, so the heading stays the same when the board arrives.
 */
const HEADER = {
  title: 'Work patterns',
  desc: 'The hours each person is expected to work. Give a pattern to a person, or to a whole team, department, job title or employment type.',
}

/** What each person is expected to work, and why. */
export function WorkPatternsPage({ person }: { person?: string }) {
  const { data: board, error, reload } = useLoaded(async () => readBoard(await rpc('time.patterns.list')))
  // The board is tested before the error, so `NotLoaded` appears only while there is no board to
  // show.
  if (board) return <Patterns board={board} person={person} reload={reload} />
  return (
    <>
      <SetupSectionHeader {...HEADER} />
      <NotLoaded compact rows={6} error={error} retry={reload} />
    </>
  )
}

interface PatternsProps {
  board: PatternsBoard
  person?: string
  /**
   * Passed to the views and dialogs as their "changed" or "done" callback; none of them gets a way
   * to alter `board` directly.
   */
  reload(): void
}

function Patterns({ board, person, reload }: PatternsProps) {
  const { patterns, people, canCreate, canRules } = board
  const filters = patternFilters(board)
  // The keys of `filters` double as the names of the views, so `filters[view]` and `chosen[view]`
  // need no lookup of their own. A new view needs an entry in both.
  const [view, setView] = useState<keyof typeof filters>('patterns')
  // One choice is kept for each view, so filtering the people and then looking at the rules
  // doesn't lose the first filter. The picker itself appears only when a view has more than two
  // options.
  const [chosen, setChosen] = useState({ patterns: ALL, people: ALL, rules: ALL })
  // With a `person`, the page opens with the assign dialog already filled in. The prop is read for
  // the first state alone: passing another person later doesn't reopen the dialog. An empty
  // object, as the header button sets, opens it with nobody and no pattern chosen.
  const [assigning, setAssigning] = useState<Assigning | undefined>(person ? { people: [person] } : undefined)
  // Takes a whole start, not a flag, because the wizard's first step and draft depend on where it
  // was opened from.
  const [wizard, setWizard] = useState<WizardStart>()
  // Only the id is kept, and the detail gets the current board beside it, so a reload isn't
  // shadowed by an old copy of the pattern.
  const [detail, setDetail] = useState<string>()
  return (
    <div data-tour="setup-patterns">
      <SetupSectionHeader {...HEADER}>
        <Button variant="outline" onClick={() => setAssigning({})}>
          Change someone's pattern
        </Button>
        {canCreate && (
          <Button onClick={() => setWizard({ from: 'new' })}>
            <Plus />
            New pattern
          </Button>
        )}
      </SetupSectionHeader>
      {!canRules && (
        <p className="-mt-2 mb-5 text-compact text-muted">
          You see the {plural(people.length, 'person', 'people')} who report to you, directly or through
          others. Owners and People admins make new patterns.
        </p>
      )}
      <div className="mb-4">
        <ToolbarRow>
          <Tabs
            label="Show"
            size="sm"
            tabs={[
              { id: 'patterns', label: 'Patterns', count: patterns.length },
              { id: 'people', label: "Who's on what", count: people.length },
              { id: 'rules', label: 'Rules' },
            ]}
            value={view}
            onChange={id => setView(id as typeof view)}
          />
          {filters[view].length > 2 && (
            <FilterPicker
              label={view === 'people' ? 'Pattern' : 'Kind'}
              options={filters[view]}
              value={chosen[view]}
              onChange={id => setChosen({ ...chosen, [view]: id })}
            />
          )}
        </ToolbarRow>
      </div>
      {view === 'patterns' && (
        <PatternsView
          board={board}
          kind={chosen.patterns}
          onOpen={setDetail}
          onWizard={setWizard}
          onChanged={reload}
        />
      )}
      {view === 'people' && (
        <WhoIsOnWhat
          board={board}
          filter={chosen.people}
          onChangePattern={ids => setAssigning({ people: ids })}
        />
      )}
      {view === 'rules' && <RuleList board={board} kind={chosen.rules} onChanged={reload} />}
      <div className="mt-5">
        <SeeItInLink label="Time › Schedule" page="time.calendar" />
      </div>
      <PatternDetail
        board={board}
        id={detail}
        onClose={() => setDetail(undefined)}
        onWizard={start => {
          // The detail closes before the wizard opens, so that the two dialogs don't lie on top of
          // each other.
          setDetail(undefined)
          setWizard(start)
        }}
        onAssign={pattern => {
          // Same handover as for the wizard, with the pattern filled in and the people left to
          // choose.
          setDetail(undefined)
          setAssigning({ pattern })
        }}
        onChanged={reload}
      />
      <AssignPatternDialog
        board={board}
        assigning={assigning}
        onClose={() => setAssigning(undefined)}
        onDone={reload}
      />
      <PatternWizard board={board} start={wizard} onClose={() => setWizard(undefined)} onDone={reload} />
    </div>
  )
}
