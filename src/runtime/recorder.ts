/** The kinds of sound that browsers record, and the endings of their files. */
const kinds = { 'audio/mp4': '.m4a', 'audio/webm': '.webm', 'audio/ogg': '.ogg' }

/** Records what is said until `stop`; nothing when the phone has no microphone or the user keeps it closed. */
export async function startRecording(): Promise<{ stop(): Promise<File> } | undefined> {
  // A page without a secure connection has no media devices.
  const devices = navigator.mediaDevices as MediaDevices | undefined
  const stream = await devices?.getUserMedia({ audio: true }).catch(() => undefined)
  if (!stream) return
  const close = () => stream.getTracks().forEach(track => track.stop())
  try {
    const mimeType = Object.keys(kinds).find(kind => MediaRecorder.isTypeSupported(kind))
    const recorder = new MediaRecorder(stream, { mimeType })
    const parts: Blob[] = []
    recorder.ondataavailable = ({ data }) => parts.push(data)
    const ended = new Promise(resolve => (recorder.onstop = resolve))
    recorder.start()
    return {
      async stop() {
        // The phone may have ended it, as when a call comes in.
        if (recorder.state !== 'inactive') recorder.stop()
        await ended
        close()
        const [type] = recorder.mimeType.split(';')
        const ending = kinds[type as keyof typeof kinds] ?? ''
        return new File(parts, `voice${ending}`, { type })
      },
    }
  } catch {
    close()
  }
}
