let ended = 0

/** A write of this phone has ended, whatever came of it: its answer may be lost, and a refusal tells of a change elsewhere. */
export const noteWrite = () => void ended++

/** Tells one moment from another: an answer that was asked for at an earlier one may show the state of before. */
export const lastWrite = () => ended
