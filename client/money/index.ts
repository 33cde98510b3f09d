export { ProofPanel } from './papers/lazy-proof-panel'
export { UseInMoney } from './papers/use-in-money'
