export { approvedIncentiveMonths, approvedIncentives } from './statements/approved-incentives'
