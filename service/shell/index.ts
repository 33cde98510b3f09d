export { foundCompany } from './found-company'
export { canEnter, membershipsOf } from './memberships'
export { welcomeLink } from './welcome'
