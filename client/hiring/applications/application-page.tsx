/*
 * Loads one application by the id in the route and lays out its header, answers, side column and
 * phone actions. The loaded record is the one copy they share: `onChange` is `setData`, so an
 * application handed back by a child renders all of them anew. The hooks for actions, meetings and
 * score drafts are called once in the view and passed down, which keeps the parts that use them in
 * step and lets their dialogs be rendered in a single place.
 */
import { shownName } from '../../../model/hiring/application'
import '../tours'
import { useState } from 'react'
import type { PageProps } from '../../core/client-module'
import { usePresence } from '../../core/presence'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { RailLayout } from '../../ui/layout'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { useHasRoom } from '../../ui/page-room'
import { RecordTitle } from '../../ui/record-title'
import { AnswerTabs } from './answers/answer-tabs'
import { ApplicationHead } from './application-head'
import { MoveNotice } from './meetings/move-notice'
import { useMeetings } from './meetings/use-meetings'
import { PhoneActions } from './phone-actions'
import type { ReviewProps } from './review-props'
import { Scorer } from './scores/scorer'
import { type Drafts, useDrafts } from './scores/use-drafts'
import { SideColumn } from './side-column'
import { useApplicationActions } from './use-application-actions'
import { useFitsWindow } from './use-fits-window'

/** One application as the hiring team reads it, scores it and decides on it. */
export function ApplicationPage({ params: { id = '' } }: PageProps) {
  const { data, setData, error, reload } = useLoaded(() => rpc('hiring.app.get', id), [id], {
    seenAs: `hiring.app.${id}`,
  })
  // An error is shown only while there is no data. As long as `data` is there, the application
  // stays on screen.
  if (!data)
    return (
      <Page>
        <NotLoaded rows={8} label="Opening the application" error={error} retry={reload} />
      </Page>
    )
  return <ApplicationView review={data} onChange={setData} />
}

/**
 * A component of its own because its hooks take a loaded `review`, and hooks can't be called after
 * the early return above.
 */
function ApplicationView({ review, onChange }: ReviewProps) {
  const { row } = review
  const { people } = usePresence(`candidate:${row.id}`)
  const actions = useApplicationActions({ review, onChange })
  const meetings = useMeetings({ review, onChange })
  const drafts = useDrafts()
  // With room for the rail, the drafts go to the side column; without it, the phone actions get a
  // scorer instead. `useDrafts` is called up here so that it stays mounted when a resize switches
  // between the two.
  const hasRail = useHasRoom('xl')
  const column = useFitsWindow()
  return (
    <Page>
      <RecordTitle t={shownName(row)} />
      <ApplicationHead review={review} people={people} actions={actions} meetings={meetings} />
      <MoveNotice application={row.id} meetings={meetings} />
      <RailLayout
        stays={column.fits}
        rail={
          <SideColumn
            ref={column.ref}
            review={review}
            onChange={onChange}
            meetings={meetings}
            drafts={hasRail ? drafts : undefined}
          />
        }
      >
        <AnswerTabs review={review} onChange={onChange} drafts={drafts} />
      </RailLayout>
      <PhoneActions
        review={review}
        actions={actions}
        meetings={meetings}
        scorer={hasRail ? undefined : done => <ScoreInSheet {...{ review, onChange, drafts, done }} />}
      />
      {actions.dialogs}
      {meetings.dialogs}
    </Page>
  )
}

interface ScoreInSheetProps extends ReviewProps {
  drafts: Drafts
  done(): void
}

/**
 * `rest` still carries the current `review`, so `review={opened}` has to come after the spread to
 * win over it.
 */
function ScoreInSheet({ onChange, done, ...rest }: ScoreInSheetProps) {
  // the dialog keeps showing what was scored while it closes
  const [opened] = useState(rest.review)
  return (
    <Scorer
      {...rest}
      review={opened}
      isBare
      onChange={next => {
        onChange(next)
        done()
      }}
    />
  )
}
