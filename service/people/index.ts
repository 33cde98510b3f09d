export { addPerson } from './add-person'
export { People } from './people'
