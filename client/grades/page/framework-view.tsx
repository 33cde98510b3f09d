/*
 * Lays out the current framework and opens the dialogs that change it. Each dialog is driven by a
 * piece of state holding what it is open on. Level, split and range edits pass through
 * frameworkChanges, which works out the new tracks or splits, and then through one save that sends
 * the whole framework data. The stored result goes to the parent by onSaved and returns as the
 * framework prop, so the next edit starts from it.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type {
  GradeFramework,
  GradeFrameworkData,
  GradeLevel,
  GradeTrack,
  PaySplit,
} from '../../../model/grades/framework'
import { levelsOf } from '../../../model/grades/levels'
import type { RangeSuggestion } from '../../../model/grades/migration'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { Section } from '../../ui/layout'
import { GradeChangeDialog } from '../change/grade-change-dialog'
import { LevelEditor } from '../level/level-editor'
import type { OpenLevel } from '../level/open-level'
import { movedText } from '../parts/moved-text'
import { SuggestRangesDialog } from '../presets/suggest-ranges-dialog'
import { SplitCard } from '../splits/split-card'
import { SplitEditor } from '../splits/split-editor'
import { FrameworkCard } from './framework-card'
import { FrameworkSettingsDialog } from './framework-settings-dialog'
import { Ladder } from './ladder'
import { NotesAndSources } from './notes-and-sources'

interface FrameworkViewProps {
  framework: GradeFramework
  presetName: string
  mayEdit: boolean
  onSaved(framework: GradeFramework): void
}

/** The current framework: its ladders, its splits, and where it comes from. */
export function FrameworkView({ framework, presetName, mayEdit, onSaved }: FrameworkViewProps) {
  const { id, version, data, usage } = framework
  // Undefined means closed, here and in the states below; setting a value opens the dialog on it.
  const [level, setLevel] = useState<OpenLevel>()
  // The index is the split's place in the list, or the list's length for one that is being added.
  const [split, setSplit] = useState<{ index: number; split: PaySplit }>()
  const [ranges, setRanges] = useState<GradeTrack>()
  // A plain flag, turned into undefined when false because DialogFor is given undefined for a
  // closed dialog.
  const [settings, setSettings] = useState(false)
  // Set from inside the level editor, but the promotion dialog is drawn beside it, so it doesn't
  // depend on the editor staying open.
  const [promoting, setPromoting] = useState<{ id: string; name: string }>()

  // A failed call rejects before onSaved and the toast, and the rejection reaches the dialog that
  // asked for the save.
  const save = async (
    change: Partial<GradeFrameworkData>,
    done: string,
    renames?: Record<string, string>,
  ) => {
    // Lays the change over the data last received, so a caller names only the part it alters.
    // Renames map an old level code to its new one, and are undefined where no code changed.
    onSaved(await rpc('grades.framework.save', { id, version, data: { ...data, ...change }, renames }))
    toast.success(done)
  }
  // Fetches the framework again once a grade change is done, since that dialog doesn't save
  // through here. If the fetch fails, the view keeps what it has.
  const reread = () => rpc('grades.framework.get', id).then(onSaved, () => {})
  const changes = frameworkChanges(data, save)

  return (
    <div className="grid grid-cols-[minmax(0,1fr)] items-start gap-x-8 xl:grid-cols-[minmax(0,1fr)_340px] 2xl:grid-cols-[minmax(0,1fr)_380px]">
      <FrameworkCard
        framework={framework}
        presetName={presetName}
        onSettings={mayEdit ? () => setSettings(true) : undefined}
      />
      <Ladder framework={framework} mayEdit={mayEdit} onOpen={setLevel} onSuggest={setRanges} />
      <div className="xl:col-start-2">
        <Splits data={data} mayEdit={mayEdit} onEdit={setSplit} />
        <NotesAndSources data={data} />
      </div>

      <DialogFor value={level}>
        {(opened, open) => (
          <LevelEditor
            // saved by somebody else meanwhile, it starts from what is stored now
            key={version}
            open={open}
            opened={opened}
            framework={framework}
            people={usage.people[opened.level.code] ?? 0}
            jobs={usage.jobs[opened.level.code] ?? 0}
            mayEdit={mayEdit}
            save={next => changes.saveLevel(opened, next)}
            remove={moveTo => changes.removeLevel(id, opened, moveTo)}
            onPromote={setPromoting}
            onClose={() => setLevel(undefined)}
          />
        )}
      </DialogFor>
      <DialogFor value={split}>
        {({ index, split: edited }, open) => (
          <SplitEditor
            open={open}
            split={edited}
            save={next => changes.saveSplit(index, next)}
            onClose={() => setSplit(undefined)}
          />
        )}
      </DialogFor>
      <DialogFor value={ranges}>
        {(track, open) => (
          <SuggestRangesDialog
            open={open}
            framework={id}
            track={track}
            save={suggestions => changes.saveRanges(track, suggestions)}
            onClose={() => setRanges(undefined)}
          />
        )}
      </DialogFor>
      <DialogFor value={settings || undefined}>
        {(_, open) => (
          <FrameworkSettingsDialog
            open={open}
            framework={framework}
            onSaved={onSaved}
            onClose={() => setSettings(false)}
          />
        )}
      </DialogFor>
      <DialogFor value={promoting}>
        {(person, open) => (
          <GradeChangeDialog
            open={open}
            person={person}
            kind="promotion"
            onClose={() => setPromoting(undefined)}
            onDone={reread}
          />
        )}
      </DialogFor>
    </div>
  )
}

interface SplitsProps {
  data: GradeFrameworkData
  mayEdit: boolean
  onEdit(edited: { index: number; split: PaySplit }): void
}

/**
 * A new split is opened with the list's length as its index, which makes saveSplit append it: with
 * two splits stored it gets index 2.
 */
const Splits = ({ data, mayEdit, onEdit }: SplitsProps) => (
  <Section
    title="Salary splits"
    info="How gross pay divides into basic and allowances. Each level uses one. Basic drives provident fund, gratuity, the festival bonus cap and overtime, so keep it at least half of gross."
  >
    <div className="grid gap-3 md:grid-cols-2 xl:grid-cols-1">
      {data.splits.map((split, index) => (
        <SplitCard
          key={split.key}
          split={split}
          usedBy={levelsOf(data).filter(level => level.split === split.key)}
          onEdit={mayEdit ? () => onEdit({ index, split }) : undefined}
        />
      ))}
      {mayEdit && (
        <Button
          variant="outline"
          className="border-dashed"
          onClick={() => onEdit({ index: data.splits.length, split: newSplit(data.splits) })}
        >
          <Plus />
          Add a split
        </Button>
      )}
    </div>
  </Section>
)

/** Begins as the first one, or as basic alone. */
const newSplit = ([first, ...others]: PaySplit[]): PaySplit => ({
  basicMinPct: 50,
  components: [{ code: 'basic', label: 'Basic', rule: 'pct_gross', value: 100 }],
  ...first,
  key: `split-${others.length + (first ? 2 : 1)}`,
  name: 'New split',
  note: '',
})

/**
 * The second argument is the text of the toast shown after a successful save.
 */
type Save = (
  change: Partial<GradeFrameworkData>,
  done: string,
  renames?: Record<string, string>,
) => Promise<void>

/** What the dialogs change, each as one save of the whole framework. */
function frameworkChanges({ tracks, splits }: GradeFrameworkData, save: Save) {
  // Finds the track by key and replaces only its levels; the other tracks pass through as they
  // are. The change starts from the levels in the current data, not from those held by the open
  // dialog.
  const inTrack = ({ key }: GradeTrack, change: (levels: GradeLevel[]) => GradeLevel[]) => ({
    tracks: tracks.map(track => (track.key === key ? { ...track, levels: change(track.levels) } : track)),
  })
  return {
    saveLevel({ track, level, index }: OpenLevel, next: GradeLevel) {
      // A new level has the track's length as its index, so it never counts as renamed, whatever
      // code was typed. In a track of 3, index 3 is new, and the splice below appends it; index 1
      // replaces the level there.
      const isRenamed = index < track.levels.length && next.code !== level.code
      return save(
        inTrack(track, levels => levels.toSpliced(index, 1, next)),
        isRenamed ? `${level.code} is now ${next.code}` : `${next.code} saved`,
        isRenamed ? { [level.code]: next.code } : undefined,
      )
    },
    async removeLevel(framework: string, { track, level, index }: OpenLevel, moveTo?: string) {
      // People are moved while the level still exists, and a failed move throws, so the level is
      // then not removed. With no target given, the level is removed straight away.
      if (moveTo) {
        const moved = await rpc('grades.level.move', framework, level.code, moveTo, {
          note: `${level.code} retired`,
        })
        toast.success(`${movedText(moved)} moved to ${moveTo}`)
      }
      // Runs after the move has finished and takes out the one level at the opened place.
      await save(
        inTrack(track, levels => levels.toSpliced(index, 1)),
        'Level removed',
      )
    },
    // Replaces the split at the index, or appends it when the index equals the list's length.
    saveSplit: (index: number, split: PaySplit) =>
      save({ splits: splits.toSpliced(index, 1, split) }, `${split.name} saved`),
    // Touches only levels paid by band. A suggestion of 22,000, 27,000 and 32,000 replaces min,
    // mid and max, and the rest of pay stays.
    saveRanges(track: GradeTrack, suggestions: RangeSuggestion['suggestions']) {
      // Keyed by level code. A level without a suggestion gets undefined here, and spreading that
      // adds nothing, so its band is kept.
      const bandOf = new Map(suggestions.map(({ code, min, mid, max }) => [code, { min, mid, max }]))
      return save(
        inTrack(track, levels =>
          levels.map(level =>
            level.pay.mode === 'band'
              ? { ...level, pay: { ...level.pay, ...bandOf.get(level.code) } }
              : level,
          ),
        ),
        `Bands set for ${track.name}`,
      )
    },
  }
}
