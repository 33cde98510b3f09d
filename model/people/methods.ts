import type { FaceRecord } from './face'

export interface PeopleMethods {
  'people.dir'(): DirectoryPerson[]
  'people.faces'(): { people: FaceRecord[] }
}

/** A row of the directory, as any colleague may see it. */
export interface DirectoryPerson {
  id: string
  name: string
  title: string
  email: string
}
