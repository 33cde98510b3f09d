export { reloadListedLeadFields, useListedLeadFields } from './listed-lead-fields'
export { CustomFieldsPanel } from './panel/custom-fields-panel'
