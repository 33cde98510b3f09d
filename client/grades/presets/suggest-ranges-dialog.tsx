/*
 * Asks the server for pay bands for one track and shows them in a table before they are saved. The
 * first request carries no figures; if it brings no suggestions, or some that rest on nobody's
 * pay, two boxes let the user give an entry and a top figure and ask again. What is typed and what
 * was last asked are separate states, and only the second one triggers a request. The saving
 * itself is done by a function from the caller.
 */
import { useState } from 'react'
import type { GradeTrack } from '../../../model/grades/framework'
import type { RangeSuggestion } from '../../../model/grades/migration'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormModal } from '../../ui/form/form-modal'
import { NumberInput } from '../../ui/form/number-input'
import { useSaving } from '../../ui/form/use-saving'
import { InfoTip } from '../../ui/info-tip'
import { NotLoaded } from '../../ui/not-loaded'
import { gradeTaka } from '../parts/amounts'

interface SuggestRangesDialogProps {
  open: boolean
  framework: string
  track: GradeTrack
  /**
   * Gets the whole suggestion list, including levels that aren't in band mode, so sorting those
   * out isn't done in this dialog.
   */
  save(suggestions: RangeSuggestion['suggestions']): Promise<unknown>
  onClose(): void
}

/** Bands for a whole track, from what its people are paid or from two figures. */
export function SuggestRangesDialog({ open, framework, track, save, onClose }: SuggestRangesDialogProps) {
  // The figures as typed. Either may be missing, and changing them asks nothing by itself. The
  // boxes stay while the result isn't based on anybody's pay, so figures can be corrected after a
  // first try.
  const [ends, setEnds] = useState<{ entry?: number; top?: number }>({})
  // The figures of the latest request, empty at first. "Work out" copies the typed ones into a new
  // object, which changes the dependency of the loader below; passing asked straight into the
  // request also keeps the two in step.
  const [asked, setAsked] = useState(ends)
  const { data, error, reload } = useLoaded(
    () => rpc('grades.suggest', framework, track.key, asked),
    [asked],
    { live: false, lasting: true },
  )
  const saving = useSaving()
  // An empty list stands for both "still loading" and "nothing to suggest". Either way the save
  // button is disabled and the table hidden; the checks on data further down tell the two apart.
  const suggestions = data?.suggestions ?? []
  // Decides two things. With 6 band levels out of 8, saving is possible and a note says that the
  // others stay as they are; with 0 out of 8 the note shows too, but the button is disabled
  // because no level could take a band.
  const bandLevels = track.levels.filter(({ pay }) => pay.mode === 'band').length
  return (
    <FormModal
      open={open}
      onClose={onClose}
      size="md"
      title={`Suggest ranges for ${track.name}`}
      desc={
        data?.basedOn
          ? `Worked out from the pay of ${plural(data.basedOn, 'person', 'people')} on this track. Levels between are spaced evenly; spread widens from 40 to 70 percent up the track.`
          : 'From your own figures only: nothing is made up.'
      }
    >
      <DialogForm
        {...saving}
        label="Use these bands"
        disabled={!suggestions.length || !bandLevels}
        onSave={() => saving.save(() => save(suggestions), onClose)}
        onClose={onClose}
      >
        {(!data || error) && <NotLoaded compact rows={4} error={error} retry={reload} />}
        {data && (!suggestions.length || !data.basedOn) && (
          <div className="grid items-end gap-3 sm:grid-cols-[minmax(0,1fr)_minmax(0,1fr)_auto]">
            <Field label="Entry pay (lowest level's bottom)">
              <NumberInput
                grouped
                step={1}
                placeholder="Your figure"
                value={ends.entry}
                onChange={entry => setEnds({ ...ends, entry })}
              />
            </Field>
            <Field label="Top pay (highest level's top)">
              <NumberInput
                grouped
                step={1}
                placeholder="Your figure"
                value={ends.top}
                onChange={top => setEnds({ ...ends, top })}
              />
            </Field>
            <Button variant="outline" className="h-10" onClick={() => setAsked({ ...ends })}>
              Work out
            </Button>
          </div>
        )}
        {data && !suggestions.length && data.empty && <p className="text-muted text-sm">{data.empty}</p>}
        {suggestions.length > 0 && <Suggestions suggestions={suggestions} />}
        {bandLevels < track.levels.length && (
          <p className="text-compact text-muted">
            Only band levels take these; step tables and legal minimums stay as they are.
            <InfoTip className="align-middle">
              Step tables fill from a starting amount in the level's editor.
            </InfoTip>
          </p>
        )}
      </DialogForm>
    </FormModal>
  )
}

/**
 * Turns the order round, so the last suggestion is the top row. toReversed makes a new array;
 * reverse would reorder the loaded list in place, and that same list is what gets saved. A band
 * whose source is "salaries" is marked as coming from your pay, any other as worked out.
 */
const Suggestions = ({ suggestions }: Pick<RangeSuggestion, 'suggestions'>) => (
  <table className="num w-full text-sm [&_td]:border-line [&_td]:border-t [&_td]:py-2 [&_th]:pb-2 [&_th]:font-normal [&_th]:text-compact [&_th]:text-muted">
    <thead>
      <tr>
        <th className="text-left">Level</th>
        <th className="text-right">Min</th>
        <th className="text-right">Mid</th>
        <th className="text-right">Max</th>
        <th className="text-right">From</th>
      </tr>
    </thead>
    <tbody>
      {suggestions.toReversed().map(({ code, min, mid, max, from }) => (
        <tr key={code}>
          <td className="font-medium">{code}</td>
          <td className="text-right">{gradeTaka(min)}</td>
          <td className="text-right font-semibold">{gradeTaka(mid)}</td>
          <td className="text-right">{gradeTaka(max)}</td>
          <td className="text-right">
            <Badge tone={from === 'salaries' ? 'good' : 'neutral'}>
              {from === 'salaries' ? 'Your pay' : 'Worked out'}
            </Badge>
          </td>
        </tr>
      ))}
    </tbody>
  </table>
)
