/*
 * Loads the two answers that the People pages share and passes them down through a context,
 * together with a way to load them again.
 */
import type { ReactNode } from 'react'
import { rpc } from '../core/rpc'
import { useLoaded } from '../core/use-loaded'
import { NotLoaded } from '../ui/not-loaded'
import { Page } from '../ui/page'
import { PeopleContext } from './use-people'

/** Who is looking and who works here, for every page of People. */
export function PeopleProvider({ children }: { children: ReactNode }) {
  const { data, error, reload } = useLoaded(loadPeople, [], { seenAs: 'people', freshFor: 5000 })
  // The pages render only once there is data, so they can read `boot` without testing for it.
  if (data) return <PeopleContext value={{ ...data, reload }}>{children}</PeopleContext>
  return (
    <Page width={error ? 'read' : 'wide'}>
      <NotLoaded title="People didn't load" rows={6} error={error} retry={reload} />
    </Page>
  )
}

async function loadPeople() {
  // Both calls start at once, and if either fails the whole load fails, so no page sees one
  // without the other.
  const [boot, people] = await Promise.all([rpc('people.boot'), rpc('people.dir')])
  return { boot, people }
}
