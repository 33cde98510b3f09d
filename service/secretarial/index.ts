export { boardMembers } from './book/board-members'
export { holdsShares } from './book/holds-shares'
export { shareCapitalOn } from './book/share-capital'
