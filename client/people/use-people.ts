import { createContext, useContext } from 'react'
import type { DirectoryPerson, PeopleBoot } from '../../model/people/profile'

interface PeopleStore {
  boot: PeopleBoot
  people: DirectoryPerson[]
  /** for whoever changed something that other pages of People show */
  reload(): Promise<void>
}

export const PeopleContext = createContext<PeopleStore | undefined>(undefined)

export function usePeople() {
  const store = useContext(PeopleContext)
  if (!store) throw new Error('This belongs on a page of People')
  return store
}
