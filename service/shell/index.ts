export { foundCompany } from './found-company'
export { BEGINNINGS, limitSender, limitWrongCodes } from './limit-sender'
export { canEnter, membershipsOf } from './memberships'
