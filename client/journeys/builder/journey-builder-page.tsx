/*
 * Loads the journeys and the role library, picks the journey named in the address and hands it to
 * the builder. Saved answers come back through a callback and replace the loaded data, so the
 * builder is given the new version without another read.
 */
import './tours'
import { useEffect } from 'react'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { Loading } from '../../ui/loading'
import { EmptyState, ErrorState } from '../../ui/states'
import { JourneyBuilder } from './journey-builder'

/** Where a journey is designed; without one, the list of them all. */
export function JourneyBuilderPage({ params: { id = '', step = '' } }: PageProps) {
  const { go, back } = useApp()
  // somebody is at work here: nothing is read again under their hands
  const { data, setData, error, reload } = useLoaded(() => rpc('onb.templates'), [], { live: false })
  // Not waited for: the builder opens while this is still undefined.
  const library = useLoaded(() => rpc('onb.library'), [], { live: false })
  useEffect(() => {
    // Replaces the history entry, or going back would land here and redirect again.
    if (!id) go('training.journeys', {}, { replace: true })
  }, [id, go])

  // An error takes over the page only while there is no data to show.
  if (error && !data)
    return <ErrorState error={error} retry={reload} back={() => back('training.journeys')} />
  if (!id || !data) return <Loading label="Opening the journey" />
  const journey = data.templates.find(one => one.id === id)
  if (!journey)
    return (
      <div className="mx-auto grid h-full max-w-xl content-center px-4">
        <EmptyState
          title="This journey is gone"
          body="It may have been deleted."
          action={<Button onClick={() => go('training.journeys')}>Go to journeys</Button>}
        />
      </div>
    )
  return (
    <JourneyBuilder
      journey={journey}
      answer={data}
      library={library.data}
      step={step}
      onAnswer={answer => {
        setData(answer)
        // If "j1" is open, an answer with saved "j1" stays here, while "j2" moves on to that
        // journey.
        if ('saved' in answer && answer.saved !== id) go('training.journey', { id: String(answer.saved) })
      }}
    />
  )
}
