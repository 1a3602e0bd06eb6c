/** How a buyer's application to supply a shop stands: it waits for the owner, or is answered. */
export const supplyStates = { asked: '1', accepted: '2', refused: '3' } as const
