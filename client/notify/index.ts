export { NotificationBell } from './bell/notification-bell'
export { DevicePush } from './push/device-push'
export { stopWebPush } from './push/web-push'
