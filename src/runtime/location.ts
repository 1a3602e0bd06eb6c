import { type Position, toGcj02 } from './gcj02'

type PositionAnswer = ({ ok: true } & Position) | { ok: false; why: 'refused' | 'failed' }

/** Asks the phone once where it is. */
export function getPosition(): Promise<PositionAnswer> {
  return new Promise(resolve =>
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => resolve({ ok: true, ...toGcj02(coords) }),
      error => resolve({ ok: false, why: error.code === error.PERMISSION_DENIED ? 'refused' : 'failed' }),
      { enableHighAccuracy: true, timeout: 10_000, maximumAge: 60_000 },
    ),
  )
}
