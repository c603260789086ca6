import type EventBus from 'diagram-js/lib/core/EventBus';
import type Palette from 'diagram-js/lib/features/palette/Palette';
import type PaletteProvider from 'diagram-js/lib/features/palette/PaletteProvider';
import type { PaletteEntries } from 'diagram-js/lib/features/palette/PaletteProvider';

/** Leaves out what the engine does not run, until the user asks for all elements. */
export class CustomPaletteProvider implements PaletteProvider {
  static readonly $inject = ['eventBus', 'palette'];

  private showUnsupportedElements = false;

  constructor(
    private readonly eventBus: EventBus,
    palette: Palette,
  ) {
    palette.registerProvider(this);
  }

  setShowUnsupportedElements(show: boolean): void {
    if (show === this.showUnsupportedElements) return;
    this.showUnsupportedElements = show;
    this.eventBus.fire('i18n.changed'); // upon which the palette builds its entries anew
  }

  getPaletteEntries() {
    return (entries: PaletteEntries): PaletteEntries => {
      if (this.showUnsupportedElements) return entries;
      const { 'create.data-store': _unsupported, ...supported } = entries;
      return supported;
    };
  }
}
