export { foundCompany } from './found-company'
