export { fieldsInUse } from './field-lists'
export { eraseFieldValues, fieldTexts, withListedFields } from './field-values'
