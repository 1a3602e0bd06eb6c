import { tenThousands } from '@/common/text'

/** "--" is a figure that is not known. */
export const showtext = (figure?: number) => (figure === undefined ? '--' : tenThousands(figure))
