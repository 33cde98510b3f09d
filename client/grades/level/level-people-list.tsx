/*
 * Loads the people on one level in pages and lists them, each with their gross marked against the
 * band. A row ends in a badge for a waiting change or a button to promote. Promotion is handed to
 * the parent, while adding people happens in a dialog here that reloads the list when it is done.
 */
import { useState } from 'react'
import { shortDate } from '../../../model/dates'
import { CHANGE_KINDS } from '../../../model/grades/grade-change'
import { bandPosition } from '../../../model/grades/levels'
import type { LevelPerson } from '../../../model/grades/person-grade'
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { LinkButton } from '../../ui/form/link-button'
import { LoadErrorBlock } from '../../ui/form/load-error-block'
import { Card, MetaLine } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { MoreRows } from '../../ui/more-rows'
import { gradeTaka } from '../parts/amounts'
import { BAND_DOT, BAND_LABELS, BAND_TEXT } from '../parts/grade-colours'
import { AddPeopleDialog } from './add-people-dialog'

/**
 * Either end can be unset, and both go to bandPosition as they are.
 */
interface Band {
  min: number | null
  max: number | null
}

interface LevelPeopleListProps {
  framework: string
  code: string
  /** what their gross is held against */
  band: Band | undefined
  /** the code of the next level up, if there is one */
  above: string | undefined
  mayAdd: boolean
  onPromote(person: { id: string; name: string }): void
}

/** Who is on the level, as far as the viewer may know. */
export function LevelPeopleList({ framework, code, band, above, mayAdd, onPromote }: LevelPeopleListProps) {
  const [adding, setAdding] = useState(false)
  // The framework and code go into the call and also into the list the pages depend on; the two
  // must name the same values, or the rows could belong to another level.
  const { items, total, next, more, error, reload } = usePages(
    async page => (await rpc('grades.level.people', framework, code, page)).people,
    [framework, code],
  )
  // The error takes the place of the list only while nothing has loaded. Once there are items,
  // they stay on screen whatever error says. With neither, nothing is drawn.
  if (!items) return error ? <LoadErrorBlock error={error} retry={reload} /> : null
  return (
    <section>
      <div className="mb-2 flex items-center justify-between text-sm">
        <h3 className="font-semibold">
          On {code} now <span className="num font-normal text-faint">{total ?? items.length}</span>
        </h3>
        {mayAdd && <LinkButton onClick={() => setAdding(true)}>Add people</LinkButton>}
      </div>
      {items.length ? (
        <Card className="max-h-80 overflow-y-auto">
          {items.map(person => (
            <PersonRow
              key={person.id}
              person={person}
              band={band}
              above={above}
              onPromote={() => onPromote(person)}
            />
          ))}
          <MoreRows next={next} more={more} />
        </Card>
      ) : (
        <p className="text-muted text-sm">
          Nobody you can see is on this level yet. Set a grade from a profile, or hire into it from a graded
          job.
        </p>
      )}
      <AddPeopleDialog
        open={adding}
        code={code}
        least={band?.min ?? null}
        onClose={() => setAdding(false)}
        onAdded={reload}
      />
    </section>
  )
}

interface PersonRowProps {
  person: LevelPerson
  band: Band | undefined
  above: string | undefined
  onPromote(): void
}

/**
 * A waiting change outranks canPromote, so a second promotion can't be started from a row that
 * already has one pending.
 */
function PersonRow({ person, band, above, onPromote }: PersonRowProps) {
  // A null gross leaves the amount out of the line; the test is against null, so a gross of 0
  // would still show.
  const { name, title, reasonLabel, since, gross, pending, canPromote } = person
  return (
    <div className="flex items-center gap-3 border-line border-t px-3 py-2.5 first:border-t-0">
      <div className="min-w-0 grow">
        <p className="truncate font-medium text-sm">{name}</p>
        <MetaLine
          items={[
            title,
            `${reasonLabel} ${shortDate(since)}`,
            gross !== null && <BandedGross gross={gross} band={band} />,
          ]}
        />
      </div>
      {pending ? (
        <Badge tone="info">{CHANGE_KINDS[pending]} waiting</Badge>
      ) : (
        canPromote && (
          <Button size="sm" variant="outline" onClick={onPromote}>
            {above ? `Promote to ${above}` : 'Promote'}
          </Button>
        )
      )}
    </div>
  )
}

function BandedGross({ gross, band }: { gross: number; band: Band | undefined }) {
  // Without a band or a position the amount stands alone, with no dot or title. Inside the band it
  // gets both, and outside it the label is also written out, so colour is not the only sign.
  const position = band && bandPosition(gross, band.min, band.max)
  return (
    <span title={position && BAND_LABELS[position]} className="num whitespace-nowrap">
      {position && (
        <span
          aria-hidden="true"
          className={mergeClasses('mr-1 inline-block size-2 rounded-full', BAND_DOT[position])}
        />
      )}
      {gradeTaka(gross)}
      {position && position !== 'in' && (
        <span className={BAND_TEXT[position]}> {BAND_LABELS[position].toLowerCase()}</span>
      )}
    </span>
  )
}
