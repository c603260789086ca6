import { productInfo } from '../../base/ProductInfo';

// read by the component when it is loaded: this file is imported before it
Object.assign(window, {
  EXCALIDRAW_ASSET_PATH: import.meta.env.DEV ? '/node_modules/@excalidraw/excalidraw/dist/prod/' : '/whiteboard/',
  EXCALIDRAW_EXPORT_SOURCE: productInfo.productName,
});
// the browser's own dialogs for files fail in our windows: without them pictures are downloads, and the host asks where to save these
Reflect.deleteProperty(window, 'showOpenFilePicker');
