/*
 * Supplies four fixed pieces of HTML as sample data, each paired with a title. The template
 * literals contain no substitutions, so every string is settled once the module has loaded. The
 * markup carries no scripts or handlers, and its look rests on class names, icon classes and CSS
 * custom properties such as --accent-soft, which the page showing it has to provide. The samples
 * move from a list of rows with icons, through two larger forms that show ordinary inputs and
 * their special states, to a short settings form.
 */
import type { ExampleData } from './Examples';

/**
 * Labels find their controls through matching for and id values, or by wrapping them. The ids are
 * unique across all four strings, so the samples can stand in one document together; with a
 * repeated id, a label would act on the first match. The three radio inputs exclude one another
 * because they share a name, and the first starts checked. Each string begins right after its
 * backtick and so has no leading line break, but the indentation inside is part of the data. A
 * backtick, or a dollar sign followed by an opening brace, must be escaped in new markup.
 */
export const markupExamples: ExampleData<string>[] = [
  {
    title: 'Property Panel: Other controls',
    data: `<div class="pane">
  <div class="pane-header">
    <div class="pane-header__title">Engine Explorer</div>
  </div>
  <div class="pane__content">
    <p>Every row of a list is a <code>pane-item</code>.</p>
    <div class="pane-item">
      <span style="padding: 4px; border-radius: 8px; background: var(--accent-soft); font-size: 24px; line-height: 1"><i class="fad fa-server"></i></span>
      <span class="pane-item__label">
        Quarrow
        <span class="pane-item__sublabel">http://localhost:8000</span>
      </span>
      <i class="fas fa-circle pane-item__options-icon icon-green"></i>
      <i class="far fa-bars pane-item__options-icon"></i>
    </div>
    <div class="pane-item">
      <span style="padding: 4px; border-radius: 8px; background: var(--marker); font-size: 24px; line-height: 1"><i class="fad fa-server"></i></span>
      <span class="pane-item__label">
        Quarrow
        <span class="pane-item__sublabel">https://staging.example.org</span>
      </span>
      <i class="far fa-bars pane-item__options-icon"></i>
    </div>
  </div>
</div>`,
  },
  {
    title: 'Property Panel: Other controls',
    data: `<div class="pane">
  <div class="pane-header">
    <div class="pane-header__title">Settings</div>
  </div>
  <form class="pane__content">
    <div class="form-group">
      <label for="plain">Account</label>
      <input type="text" readonly class="form-control" style="border: 0; background: none" id="plain" value="ann@example.org" />
    </div>
    <div class="form-group">
      <label for="email">Email address</label>
      <input type="email" class="form-control" id="email" placeholder="name@example.org" />
      <div class="text-input__hint">We never share it with anyone else.</div>
    </div>
    <div class="form-group">
      <label for="password">Password</label>
      <input type="password" class="form-control" id="password" />
    </div>
    <div class="form-group">
      <label for="one">Example select</label>
      <select class="form-control" id="one">
        <option>1</option>
        <option>2</option>
        <option>3</option>
        <option>4</option>
        <option>5</option>
      </select>
    </div>
    <div class="form-group">
      <label for="many">Example multiple select</label>
      <select multiple class="form-control" style="height: auto; background: none" id="many">
        <option>1</option>
        <option>2</option>
        <option>3</option>
        <option>4</option>
        <option>5</option>
      </select>
    </div>
    <div class="form-group">
      <label for="text">Example text area</label>
      <textarea class="form-control" id="text" rows="3"></textarea>
    </div>
    <div class="form-group">
      <label for="file">File input</label>
      <input type="file" id="file" />
      <div class="text-input__hint">It is not sent anywhere.</div>
    </div>
    <div class="form-group">
      <p><label class="checkbox"><input type="radio" name="radio" checked /> Option one</label></p>
      <p><label class="checkbox"><input type="radio" name="radio" /> Option two</label></p>
      <p><label class="checkbox"><input type="radio" name="radio" disabled /> Option three is disabled</label></p>
    </div>
    <div class="form-group">
      <p><label class="checkbox"><input type="checkbox" /> Check me out</label></p>
      <p><label class="checkbox"><input type="checkbox" disabled /> This one is disabled</label></p>
    </div>
    <div class="form-group">
      <label for="range">Example range</label>
      <input type="range" id="range" />
    </div>
    <button type="submit" class="btn btn-secondary">Submit</button>
  </form>
</div>`,
  },
  {
    title: 'Property Panel: Form Elements',
    data: `<div class="pane">
  <div class="pane-header">
    <div class="pane-header__title">Different input fields</div>
  </div>
  <form class="pane__content">
    <div class="form-group">
      <label for="disabled">Disabled input</label>
      <input type="text" class="form-control" id="disabled" value="Disabled input here..." disabled />
    </div>
    <div class="form-group">
      <label for="readonly">Readonly input</label>
      <input type="text" class="form-control" id="readonly" value="Readonly input here..." readonly />
    </div>
    <div class="form-group">
      <label for="valid">Valid input</label>
      <input type="text" class="form-control" id="valid" value="correct value" />
      <div class="text-input__hint icon-green">Success! You've done it.</div>
    </div>
    <div class="form-group">
      <label for="invalid">Invalid input</label>
      <input type="text" class="form-control is-invalid" id="invalid" value="wrong value" />
      <div class="text-input__validation-error">Sorry, that username's taken. Try another?</div>
    </div>
    <div class="form-group">
      <label for="large">Large input</label>
      <input type="text" class="form-control" style="height: 34px" id="large" />
    </div>
    <div class="form-group">
      <label for="default">Default input</label>
      <input type="text" class="form-control" id="default" />
    </div>
    <div class="form-group">
      <label for="small">Small input</label>
      <input type="text" class="form-control" style="height: 22px" id="small" />
    </div>
    <div class="form-group">
      <label for="amount">Input group</label>
      <div style="display: flex; align-items: center; gap: 4px">
        <span>$</span>
        <input type="text" class="form-control" id="amount" />
        <span>.00</span>
      </div>
    </div>
  </form>
</div>`,
  },
  {
    title: 'Property Panel: Other controls',
    data: `<div class="pane">
  <div class="pane-header">
    <div class="pane-header__title">Settings</div>
  </div>
  <form class="pane__content">
    <div class="form-group">
      <label for="theme">Theme:</label>
      <select class="form-control" style="height: 22px" id="theme">
        <option>Light</option>
        <option>Dark</option>
      </select>
    </div>
    <p>You can also <a href="#settings">edit the JSON directly</a>.</p>
    <div class="form-group"></div>
  </form>
</div>`,
  },
];
