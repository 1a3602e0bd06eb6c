const megabyte = 1024 * 1024

/** In bytes, as the others. */
export const largestPhoto = 10 * megabyte
/** Of a photo or file that stands for a person, a shop or a paper. */
export const largestProof = 5 * megabyte
export const largestMedia = 50 * megabyte

export const megabytes = (bytes: number) => `${bytes / megabyte}MB`
export const tooLarge = (largest: number) => `文件大小不能超过${megabytes(largest)}`
