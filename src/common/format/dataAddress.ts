/** A picture that came within a reply, as an address that an image view can show. */
export const dataAddress = (picture: { content_type: string; image_base64: string }): string =>
  `data:${picture.content_type};base64,${picture.image_base64}`;
