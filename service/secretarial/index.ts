export { boardMembers } from './book/board-members'
