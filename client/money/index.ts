export { DocumentMoneyPanel } from './papers/document-money-panel'
export { ProofPanel } from './papers/lazy-proof-panel'
export { PercentBadge } from './papers/percent-badge'
export { UseInMoney } from './papers/use-in-money'
