import { outranks } from '../../model/access'
import type { Need } from './client-module'

export const notGuest: Need = ({ role }) => role !== 'guest'
export const leads: Need = ({ role }) => outranks(role, 'manager')
export const isAdmin: Need = ({ role }) => outranks(role, 'admin')
