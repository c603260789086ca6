/*
 * Turns SVG text into the bytes of a picture. The size in the opening tag is scaled to a fixed
 * diagonal, the image is loaded with its font inside, drawn over white on a canvas, and the canvas
 * is encoded in the wanted format.
 */
import font from '../../../../app-kit/diagram-drawing/Arimo.woff2?inline';
import { assertNotNull } from '../../../../base/assertNotNull';

/** 300 mm at 14.17 pixels each, whatever the size of the diagram. */
const pictureDiagonal = 300 * 14.17;

export async function renderSvgToPng(svg: string, mimeType: string): Promise<Uint8Array> {
  const { svgWidth, svgHeight } = getSvgDimensions(svg);
  // A diagram of 300 by 400 has a diagonal of 500, so the scale is 4251 / 500 = 8.502 and the
  // canvas, which drops fractions, gets 2550 by 3400 pixels.
  const scale = pictureDiagonal / Math.hypot(svgWidth, svgHeight);
  const canvas = document.createElement('canvas');
  canvas.width = svgWidth * scale;
  canvas.height = svgHeight * scale;
  const context = canvas.getContext('2d');
  assertNotNull(context, 'context');
  // A new canvas is transparent, and a format without transparency would turn that black.
  context.fillStyle = 'white';
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.drawImage(await loadImage(svg), 0, 0, canvas.width, canvas.height);
  return canvasToImageBuffer(canvas, mimeType);
}

export async function canvasToImageBuffer(canvas: HTMLCanvasElement, mimeType: string): Promise<Uint8Array> {
  const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, mimeType));
  assertNotNull(blob, 'blob');
  return new Uint8Array(await blob.arrayBuffer());
}

export function getSvgDimensions(svg: string): { svgWidth: number; svgHeight: number } {
  const [tag = ''] = /<svg\b[^>]*>/.exec(svg) ?? [];
  // The space before the name keeps `stroke-width` from matching. Digits after a decimal point are
  // dropped: "120.8" counts as 120.
  const svgWidthMatches = /\swidth=["']?(\d+)/.exec(tag);
  const svgHeightMatches = /\sheight=["']?(\d+)/.exec(tag);
  assertNotNull(svgWidthMatches, 'svgWidthMatches');
  assertNotNull(svgHeightMatches, 'svgHeightMatches');
  return { svgWidth: Number(svgWidthMatches[1]), svgHeight: Number(svgHeightMatches[1]) };
}

/** An image sees no fonts of the page. It is drawn before its own one is loaded, unless the page has loaded the same address. */
async function loadImage(svg: string): Promise<HTMLImageElement> {
  await new FontFace('Arimo', `url("${font}")`).load();
  const withFont = svg.replace(/<svg\b[^>]*>/, `$&<style>@font-face { font-family: Arimo; src: url("${font}"); }</style>`);
  const address = URL.createObjectURL(new Blob([withFont], { type: 'image/svg+xml' }));
  const image = new Image();
  image.src = address;
  try {
    await image.decode();
  } finally {
    URL.revokeObjectURL(address);
  }
  return image;
}
