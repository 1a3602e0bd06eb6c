/** How an application to supply a shop stands: it waits for the owner, or is answered. */
export const [asked, accepted, refused] = ['1', '2', '3']
