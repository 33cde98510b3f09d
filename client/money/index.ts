export { ProofPanel } from './papers/lazy-proof-panel'
