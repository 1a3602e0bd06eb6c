/** How far a shop has come on its way into the mall, as its `audit_status` says. Here it has registered only. */
export const unfinished = 0
export const underReview = 1
export const approved = 3
export const refused = 4
