import { timeout } from './http'

/** A websocket that fails when it has not opened in time. */
export function connectSocket(address: string) {
  const socket = new WebSocket(address)
  const limit = setTimeout(() => socket.close(), timeout)
  for (const event of ['open', 'close']) socket.addEventListener(event, () => clearTimeout(limit))
  return socket
}
