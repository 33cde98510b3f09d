import { personalStorage } from '../../core/personal-storage'

const KEY = 'leads.alerts'

/** Whether somebody went through setting up alerts on their phone. */
export const hasPhoneAlerts = () => personalStorage.get<boolean>(KEY) === true
export const rememberPhoneAlerts = () => personalStorage.set(KEY, true)
