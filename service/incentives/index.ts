export type { EarnedLine } from './earn/earned-line'
export { schemesIn } from './schemes/scheme-records'
export {
  approvedIncentiveMonths,
  approvedIncentives,
  monthsPaidWithin,
  sentApart,
} from './statements/approved-incentives'
export { linesSeen } from './statements/statement-lines'
