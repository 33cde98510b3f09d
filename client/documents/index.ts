export { RecordsCard } from './records/records-card'
