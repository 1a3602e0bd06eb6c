/*
 * Serves voice clips, computed as WAV bytes on each request, and one fixed text file.
 */
import type { FastifyInstance } from 'fastify'

const rate = 8000

/** A computed sound file of some seconds, which stands for a voice message. */
function hum(seconds: number) {
  // One byte per sample, one channel: 6 seconds are 48,000 samples in a file of 48,044 bytes.
  const samples = rate * seconds
  const file = Buffer.alloc(44 + samples)
  file.write('RIFF', 0)
  // A RIFF size leaves out its own first 8 bytes, hence 36 and not 44.
  file.writeUInt32LE(36 + samples, 4)
  file.write('WAVEfmt ', 8)
  file.writeUInt32LE(16, 16)
  file.writeUInt16LE(1, 20)
  file.writeUInt16LE(1, 22)
  file.writeUInt32LE(rate, 24)
  file.writeUInt32LE(rate, 28)
  file.writeUInt16LE(1, 32)
  file.writeUInt16LE(8, 34)
  file.write('data', 36)
  file.writeUInt32LE(samples, 40)
  const tune = [262, 294, 330, 392, 330, 294, 262, 220]
  for (let index = 0; index < samples; index++) {
    const time = index / rate
    // Runs from 0 to 1 twice a second. The sine makes each note start and end silent, so notes
    // join without a click.
    const beat = (time * 2) % 1
    const loudness = Math.sin(Math.PI * beat) * 60
    const pitch = tune[Math.floor(time * 2) % tune.length]
    // Samples of 8 bits are unsigned with silence at 128; a swing of 60 stays within 68 to 188.
    file[44 + index] = 128 + Math.round(loudness * Math.sin(2 * Math.PI * pitch * time))
  }
  return file
}

const storageGuide = `水果保存说明

草莓、葡萄：不要先洗，装保鲜盒冷藏，三天内吃完。
芒果、牛油果：室温放软，再冷藏。
柑橘：阴凉通风处可放两周。
`

/** What people have sent one another in the chats' story. */
export function media(app: FastifyInstance) {
  app.get<{ Params: { seconds: string } }>('/voice/:seconds.wav', async (request, reply) => {
    const seconds = Number(request.params.seconds)
    // Written as a negation so that NaN is refused too.
    if (!(seconds >= 1 && seconds <= 60)) return reply.code(404).send()
    return reply.type('audio/wav').send(hum(Math.floor(seconds)))
  })
  app.get('/file/storage.txt', async (_, reply) => reply.type('text/plain; charset=utf-8').send(storageGuide))
}
