import { DirectoryPage } from './directory/directory-page'

export function PeopleModule() {
  return <DirectoryPage />
}
