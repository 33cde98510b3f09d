export { fieldsInUse } from './field-lists'
export { eraseFieldValues, fieldTexts } from './field-values'
