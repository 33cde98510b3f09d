export { openMeeting, opensMeetings } from './google-calendar/meetings'
