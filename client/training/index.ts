export { AnswersEditor } from './blocks/answers-editor'
export { BlockPreview } from './blocks/block-preview'
export { LineListEditor } from './blocks/line-list-editor'
