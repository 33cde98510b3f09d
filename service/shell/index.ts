export { foundCompany } from './found-company'
export { canEnter, membershipsOf } from './memberships'
