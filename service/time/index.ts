export { staff } from './calendar'
export { leaveOwed } from './leave/leave-owed'
export { Leaves } from './leave/leave-records'
export { leaveTaken } from './leave/leave-taken'
