/*
 * Holds the person on a full cover until each pending legal document is ticked and the acceptance
 * is stored. The pending list is taken once on mount, ticks collect in `marcados`, and the accept
 * button opens when nothing is left in `porMarcar`. `aceptar` receives the ticked ids. Success
 * does not close anything here: the cover goes away when `usePorAceptar`, which reads the same
 * registry, stops asking for it.
 */
import { useState } from 'react';
import { CORREO_PRIVACIDAD } from '../../../state/direcciones.ts';
import { aceptar, esActualizacion, pendientes, useRegistroLegal } from '../../../state/legal/aceptacion.ts';
import type { TextoLegal } from '../../../state/legal/documentos.ts';
import { valorDeLaTienda } from '../../../state/publicar/EntornoDatos.tsx';
import { EnPantalla } from '../../componentes/capas/EnPantalla.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { Portada } from '../Portada.tsx';
import { Legal } from './Legal.tsx';
import { LineasSimplificadas } from './LineasSimplificadas.tsx';
import './AceptacionLegal.css';

/**
 * `cambios` is for someone who had accepted earlier documents, `primera` for the rest.
 */
const TEXTOS = {
  primera: {
    antetitulo: 'Antes de empezar',
    intro:
      'Tarvi guarda los datos de tu tienda para que puedas cobrar, llevar tu inventario y tus cuentas. Aquí te explicamos cómo los cuidamos y cuáles son las reglas para usarlo.',
  },
  cambios: {
    antetitulo: 'Actualizamos nuestros documentos',
    intro:
      'Cambiamos algunos de los documentos que aceptaste. Revisa qué cambió y acéptalos para seguir usando Tarvi.',
  },
};

const NO_SE_GUARDO = 'No se pudo guardar tu aceptación en esta computadora. Inténtalo otra vez.';

/** Los documentos que faltan por aceptar, antes que cualquier otra cosa. */
export function AceptacionLegal() {
  const registro = useRegistroLegal();
  // The initializer runs once, so a registry change while the cover is up does not remove
  // documents from under the person reading them. `cambiaron` is frozen the same way, which keeps
  // heading and list in agreement.
  const [documentos] = useState(() => pendientes(registro));
  const [cambiaron] = useState(() => esActualizacion(registro));
  // Ids of the ticked documents. Each change first filters the id out and then adds it back if
  // ticked, so an id never appears twice.
  const [marcados, setMarcados] = useState<readonly string[]>([]);
  const [leyendo, setLeyendo] = useState<TextoLegal | null>(null);
  // Kept apart from `leyendo` so that closing leaves the document in place: `Legal` renders
  // nothing without one, and its window would disappear before it could be told to close.
  const [leyendoAbierto, setLeyendoAbierto] = useState(false);
  const [guardando, setGuardando] = useState(false);
  const [error, setError] = useState('');
  const { antetitulo, intro } = cambiaron ? TEXTOS.cambios : TEXTOS.primera;

  // With two documents pending and one ticked, one remains here: the footer names it and the
  // accept button stays disabled.
  const porMarcar = documentos.filter(({ id }) => !marcados.includes(id));

  const guardar = async () => {
    setGuardando(true);
    setError('');
    // A falsy result means the acceptance was not stored. The ticks are kept, so the person can
    // press again without going back over the documents.
    if (!(await aceptar(marcados))) setError(NO_SE_GUARDO);
    setGuardando(false);
  };
  // Refusing ends the session before asking the window to close, and the order matters. Optional
  // chaining skips either step when there is no store or no desktop window, as in a plain browser.
  const salir = () => {
    // Con la sesión abierta la ventana no se cierra, y aquí nadie vería por qué.
    valorDeLaTienda()?.cerrarSesion();
    window.app?.ventana.cerrar();
  };

  return (
    <Portada deGolpe className="legal-capa" nombre="Tu privacidad y las reglas de uso">
      <EnPantalla cosa="legal" />
      <header className="legal-cabeza">
        <small>{antetitulo}</small>
        <h2>Tu privacidad y las reglas de uso</h2>
        <p>{intro}</p>
      </header>
      <div className="legal-documentos">
        {documentos.map((doc) => (
          <Documento
            key={doc.id}
            doc={doc}
            cambios={cambiaron ? doc.cambios : ''}
            marcado={marcados.includes(doc.id)}
            alMarcar={(si) => setMarcados(marcados.filter((id) => id !== doc.id).concat(si ? doc.id : []))}
            alLeer={() => {
              setLeyendo(doc);
              setLeyendoAbierto(true);
            }}
          />
        ))}
        <p className="legal-dudas">
          ¿Dudas sobre tus datos? Escríbenos a <strong data-copiable="">{CORREO_PRIVACIDAD}</strong>.
        </p>
      </div>
      <footer className="legal-pie">
        {error && <p role="alert">{error}</p>}
        {!error && porMarcar.length > 0 && (
          <p role="status">
            {marcados.length > 0
              ? `Falta marcar: ${porMarcar.map(({ titulo }) => titulo).join(' y ')}`
              : 'Para seguir, baja y marca cada documento.'}
          </p>
        )}
        <Boton tipo="discreto" onClick={salir}>
          No acepto · cerrar Tarvi
        </Boton>
        <Boton
          tipo="principal"
          disabled={porMarcar.length > 0}
          ocupado={guardando}
          textoOcupado="Guardando…"
          onClick={guardar}
        >
          Aceptar
        </Boton>
      </footer>
      <Legal doc={leyendo} open={leyendoAbierto} onClose={() => setLeyendoAbierto(false)} />
    </Portada>
  );
}

interface PropiedadesDeDocumento {
  doc: TextoLegal;
  /**
   * Empty when this is a first acceptance; the section then shows the document's summary instead.
   */
  cambios: string;
  marcado: boolean;
  alMarcar: (si: boolean) => void;
  alLeer: () => void;
}

/**
 * Holds no state: the tick comes from `marcado` and goes up through `alMarcar`. `undefined` rather
 * than `false` makes React leave `data-marcado` out, so a style can test for the bare attribute.
 */
const Documento = ({ doc, cambios, marcado, alMarcar, alLeer }: PropiedadesDeDocumento) => (
  <section className="legal-documento" data-marcado={marcado || undefined}>
    <header>
      <div>
        <h3>{doc.titulo}</h3>
        <p>{cambios ? `Qué cambió: ${cambios}` : doc.resumen}</p>
      </div>
      <Boton tipo="renglon" aria-label={`Leer ${doc.articulo} ${doc.titulo}`} onClick={alLeer}>
        Leer
      </Boton>
    </header>
    <LineasSimplificadas lineas={doc.simplificado} />
    <label>
      <input type="checkbox" checked={marcado} onChange={({ target }) => alMarcar(target.checked)} />
      <span>
        He leído y acepto {doc.articulo} <strong>{doc.titulo}</strong>
      </span>
    </label>
  </section>
);
