export const getCroppedImageUrl = (url?: string) => url?.replace('.png', '_crop.png');
