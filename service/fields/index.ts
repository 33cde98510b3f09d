export { eraseFieldValues } from './field-values'
