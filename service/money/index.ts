export { shareMoneyToAllot } from './owners/founder-money'
