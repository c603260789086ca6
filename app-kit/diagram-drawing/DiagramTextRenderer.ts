/*
 * Breaks texts at measured widths before the kit lays them out, so that the kit receives lines
 * that already fit. The constructor keeps the kit's own functions and puts wrappers in their
 * place, which break the text and then call the originals. Labels beside elements are first
 * widened to their longest word, so that no word needs a cut. All measuring goes through one
 * shared canvas context.
 */
import './diagramFont.css';
import TextRenderer, { type TextRendererStyle } from 'bpmn-js/lib/draw/TextRenderer';
import { TEXT_ANNOTATION_PADDING } from 'bpmn-js/lib/util/AnnotationUtil';
import { DEFAULT_LABEL_SIZE } from 'bpmn-js/lib/util/LabelUtil';
import type { Rect } from 'diagram-js/lib/util/Types';

/** Where a line may end. */
const wordEnd = /(?<=[\s-])(?=[^\s-])/;
const drawingContext = document.createElement('canvas').getContext('2d')!;

/**
 * Texts in the font in which nearly all programs draw and measure them. Lines end between words: the kit itself estimates their length by the
 * number of letters, and cuts words that have room.
 */
export class DiagramTextRenderer extends TextRenderer {
  static override readonly $inject: string[] = [];

  constructor() {
    super({ defaultStyle: { fontFamily: 'Arial, Arimo, sans-serif' } });
    // Taken before they are replaced below, or each wrapper would call itself. The kit sets them
    // on the instance, where they would hide methods of the same name in this class.
    const { createText, getDimensions, getExternalLabelBounds, getTextAnnotationBounds } = this;
    const defaultStyle = this.getDefaultStyle();
    type Options = { box?: { width: number }; padding?: unknown; style?: object } | undefined;
    // Without a box there is no width to break at. Padding counts on both sides: a box of 100 with
    // a padding of 5 leaves 90.
    const breakText = (text: string, { box, padding, style }: Options = {}) =>
      box ? breakLines(text, box.width - 2 * Number(padding ?? 0), { ...defaultStyle, ...style }) : text;
    this.createText = (text, options) => createText(breakText(text, options), options);
    this.getDimensions = (text, options) => getDimensions(breakText(text, options), options);
    this.getExternalLabelBounds = (bounds, text) => {
      const box = this.widenLabel({ ...bounds, width: Math.max(bounds.width, DEFAULT_LABEL_SIZE.width) }, text);
      // Centred on the bounds that came in, not on the widened ones: with x 100 and width 40, a
      // box of 90 starts at 100 + (40 - 90) / 2 = 75, and the middle stays at 120.
      const x = bounds.x + (bounds.width - box.width) / 2;
      return getExternalLabelBounds({ ...box, x }, breakLines(text, box.width, this.getExternalStyle()));
    };
    this.getTextAnnotationBounds = (bounds, text) =>
      getTextAnnotationBounds(bounds, breakText(text, { box: bounds, padding: TEXT_ANNOTATION_PADDING }));
  }

  /** Room for the longest word of a label beside its element, around the same middle. */
  widenLabel(bounds: Rect, text: string): Rect {
    const width = Math.ceil(Math.max(...text.split(wordEnd).map((word) => measure(word, this.getExternalStyle()))));
    return width > bounds.width ? { ...bounds, x: bounds.x - (width - bounds.width) / 2, width } : bounds;
  }
}

function measure(text: string, { fontWeight, fontSize, fontFamily }: TextRendererStyle): number {
  drawingContext.font = `${fontWeight} ${fontSize}px ${fontFamily}`;
  // The blank that ends a piece may hang over the edge, so it does not count.
  return drawingContext.measureText(text.trimEnd()).width;
}

/**
 * Line breaks in the text are kept when it has to be broken. If "Check the" fits but "Check the
 * order" does not, the lines are "Check the " and "order". A piece that is too wide even alone
 * gets a line to itself, uncut.
 */
function breakLines(text: string, width: number, style: TextRendererStyle): string {
  if (measure(text, style) <= width) return text;
  const lines = text.split(/\r?\n/).flatMap((line) => {
    const broken = [''];
    for (const piece of line.split(wordEnd)) {
      if (broken.at(-1) && measure(broken.at(-1) + piece, style) > width) broken.push(piece);
      else broken.push(broken.pop() + piece);
    }
    return broken;
  });
  return lines.join('\n');
}
