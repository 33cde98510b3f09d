// What only people who are signed in need. The modules are registered first: the shell puts them together at once.
import './registered'

export { Company } from './shell/app/company'
