/*
 * Builds the "about" panel: version, contacts, privacy rights, legal documents and licences. The
 * rows that open a text all write to `abierto`, and a single `Legal` window at the end shows
 * whatever it holds, at a given section if one was asked for. The acceptance registry supplies the
 * status beside each document and the date in that window. The complete licence texts have their
 * own window and flag.
 */
import { useState } from 'react';
import { fechaConAnio } from '../../../base/formatos.ts';
import type { ConfigTienda } from '../../../base/tipos/config.ts';
import { VERSION } from '../../../base/version.ts';
import { useRegistroLegal } from '../../../state/legal/aceptacion.ts';
import type { TextoLegal } from '../../../state/legal/documentos.ts';
import { DOCUMENTOS_LEGALES } from '../../../state/legal/documentosLegales.datos.ts';
import { DOMICILIO_LEGAL, IDENTIDAD_LEGAL, RAZON_SOCIAL } from '../../../state/legal/identidadLegal.ts';
import { LICENCIAS_DE_TERCEROS } from '../../../state/legal/licencias.datos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { copiarTexto } from '../../componentes/comunes/copiarTexto.ts';
import { FilaDeAjuste, GrupoDeAjustes } from '../../componentes/controles/Ajustes.tsx';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { Interruptor } from '../../componentes/controles/Interruptor.tsx';
import { Legal } from './Legal.tsx';
import { LineasSimplificadas } from './LineasSimplificadas.tsx';
import { TextosDeLicencias } from './TextosDeLicencias.tsx';
import './AcercaDe.css';

/**
 * `find` may return nothing; the summary row and the buttons made by `leerAviso` are then left out
 * instead of failing.
 */
const AVISO = DOCUMENTOS_LEGALES.find(({ id }) => id === 'privacidad');
const { correoSoporte, correoPrivacidad } = IDENTIDAD_LEGAL;

interface Abierto {
  doc: TextoLegal;
  /**
   * Must equal the `id` of one of the document's sections; with no match the window opens without
   * scrolling.
   */
  seccion?: string;
}

/** Qué es Tarvi, a quién escribirle y qué se firmó. Sin `guardado` no ofrece ajustes de la tienda. */
export function AcercaDe({ guardado }: { guardado?: ConfigTienda }) {
  const registro = useRegistroLegal();
  // Document and section travel in one value, so a section can't outlive the document it belongs
  // to. `null` means closed.
  const [abierto, setAbierto] = useState<Abierto | null>(null);
  // Separate from `abierto` because the full texts are loaded from a file by another component,
  // while the licence summary is a `TextoLegal` shown in `Legal`.
  const [licencias, setLicencias] = useState(false);
  // Gives the acceptance date only when the accepted version is the one on display. The registry
  // keeps one date for the whole acceptance, not one per document.
  const aceptadoEn = ({ id, version }: TextoLegal) =>
    registro?.documentos[id]?.version === version ? registro.aceptadoEn : null;
  // Opens the privacy notice from any row, at `seccion` when given. Without a notice it returns
  // `undefined`, which React renders as nothing.
  const leerAviso = (texto: string, seccion?: string) =>
    AVISO && (
      <Boton tipo="renglon" onClick={() => setAbierto({ doc: AVISO, seccion })}>
        {texto}
      </Boton>
    );

  // Words the status in three ways. If the document is at version 3 and the registry holds 3, it
  // gives the acceptance date; if it holds 2, it reads "aceptaste la 2"; if the document isn't in
  // the registry, the document's own date is shown.
  const estadoDe = (doc: TextoLegal) => {
    const aceptado = aceptadoEn(doc);
    const otra = registro?.documentos[doc.id]?.version;
    // Tested before `otra`, because a current acceptance also has a registered version and would
    // otherwise be worded as an older one.
    if (aceptado) return `la aceptaste el ${fechaConAnio(aceptado)}`;
    return otra ? `aceptaste la ${otra}` : doc.fecha;
  };

  // `guardado` works here only as a switch: its presence adds the assistant row, which reads its
  // values from the store itself. The section names passed to `leerAviso` ("arco", "revocar",
  // "autoridad") are tied to ids in the notice, so renaming one there means changing it here too.
  return (
    <>
      <p>
        <strong>Tarvi</strong> es el punto de venta para tiendas de barrio: cobrar, llevar el inventario, el
        fiado y las cuentas del día, con o sin internet.
      </p>
      <GrupoDeAjustes titulo="Este equipo">
        <FilaDeAjuste
          titulo="Versión instalada"
          sub={`Tarvi ${VERSION === 'dev' ? 'desarrollo' : VERSION}`}
        />
      </GrupoDeAjustes>
      <GrupoDeAjustes titulo="Contacto">
        <FilaDeAjuste titulo="Soporte" sub="Dudas, fallas o ayuda para usar Tarvi">
          <span data-copiable="">{correoSoporte}</span>
        </FilaDeAjuste>
        <FilaDeAjuste
          titulo="Privacidad y tus datos"
          sub="Para ejercer tus derechos sobre tus datos personales"
        >
          <span data-copiable="">{correoPrivacidad}</span>
        </FilaDeAjuste>
        <FilaDeAjuste titulo="Responsable" sub={DOMICILIO_LEGAL}>
          <span data-copiable="">{RAZON_SOCIAL}</span>
        </FilaDeAjuste>
      </GrupoDeAjustes>
      <GrupoDeAjustes
        titulo="Tu privacidad"
        ayuda={`Puedes pedir en cualquier momento ver tus datos, corregirlos, que los borremos u oponerte a algún uso. Escribe a ${correoPrivacidad} desde el correo con el que registraste tu tienda. Te contestamos en un máximo de 20 días hábiles. Los detalles están en el Aviso de privacidad.`}
      >
        {AVISO && (
          <FilaDeAjuste
            titulo="Lo esencial del aviso de privacidad"
            sub={`Versión ${AVISO.version} · ${AVISO.fecha}`}
            debajo={<LineasSimplificadas lineas={AVISO.simplificado} />}
          >
            {leerAviso('Leer el aviso completo')}
          </FilaDeAjuste>
        )}
        <FilaDeAjuste
          titulo="Ver, corregir o borrar tus datos"
          sub={`Escríbenos a ${correoPrivacidad}. Te contestamos en un máximo de 20 días hábiles.`}
        >
          <span className="acerca-botones">
            <CopiarCorreo />
            {leerAviso('Cómo pedirlo', 'arco')}
          </span>
        </FilaDeAjuste>
        <FilaDeAjuste titulo="Retirar tu consentimiento" sub="Cuando quieras, sin efectos hacia atrás">
          {leerAviso('Cómo hacerlo', 'revocar')}
        </FilaDeAjuste>
        <FilaDeAjuste
          titulo="Si no te respondemos"
          sub="Puedes acudir a la Secretaría Anticorrupción y Buen Gobierno"
        >
          {leerAviso('Leer más', 'autoridad')}
        </FilaDeAjuste>
        {guardado && <CompartirUsoAsistente />}
      </GrupoDeAjustes>
      <GrupoDeAjustes titulo="Documentos legales">
        {DOCUMENTOS_LEGALES.map((doc) => (
          <FilaDeAjuste key={doc.id} titulo={doc.titulo} sub={`Versión ${doc.version} · ${estadoDe(doc)}`}>
            <Boton tipo="renglon" aria-label={`Leer ${doc.titulo}`} onClick={() => setAbierto({ doc })}>
              Leer
            </Boton>
          </FilaDeAjuste>
        ))}
        <FilaDeAjuste titulo={LICENCIAS_DE_TERCEROS.titulo} sub={LICENCIAS_DE_TERCEROS.resumen}>
          <span className="acerca-botones">
            <Boton tipo="renglon" onClick={() => setLicencias(true)}>
              Textos completos
            </Boton>
            <Boton
              tipo="renglon"
              aria-label={`Leer ${LICENCIAS_DE_TERCEROS.titulo}`}
              onClick={() => setAbierto({ doc: LICENCIAS_DE_TERCEROS })}
            >
              Leer
            </Boton>
          </span>
        </FilaDeAjuste>
      </GrupoDeAjustes>
      <Legal
        doc={abierto?.doc ?? null}
        open={abierto !== null}
        onClose={() => setAbierto(null)}
        seccion={abierto?.seccion}
        aceptadoEn={abierto && aceptadoEn(abierto.doc)}
      />
      <TextosDeLicencias open={licencias} onClose={() => setLicencias(false)} />
    </>
  );
}

/**
 * How long the result of copying replaces the button's label.
 */
const RESPUESTA_A_LA_VISTA_MS = 2000;

/**
 * The button is its own feedback: the outcome, good or bad, takes the place of the label and then
 * gives way to it again.
 */
function CopiarCorreo() {
  // `null` stands for the usual label, since `??` falls back only when there is no answer to show.
  const [respuesta, setRespuesta] = useState<string | null>(null);
  const copiar = async () => {
    // `copiarTexto` reports success as a truthy result, and the text is chosen only after waiting
    // for it.
    setRespuesta((await copiarTexto(correoPrivacidad)) ? 'Copiado' : 'No se pudo copiar');
    setTimeout(() => setRespuesta(null), RESPUESTA_A_LA_VISTA_MS);
  };
  return (
    <Boton tipo="renglon" onClick={copiar}>
      {respuesta ?? 'Copiar correo'}
    </Boton>
  );
}

/** Lo único que el asistente manda sin que se le pregunte. */
function CompartirUsoAsistente() {
  // `telemetria` counts as on unless it is exactly `false`, so a store that has never saved the
  // setting shows the switch on. Saving spreads the current `ia` block first and replaces that
  // single field, because `guardarConfig` is handed the whole block and the other assistant
  // settings have to go along with it.
  const { ia, guardarConfig } = useStore((t) => ({ ia: t.config.ia, guardarConfig: t.guardarConfig }));
  return (
    <FilaDeAjuste
      titulo="Compartir cuánto uso el asistente"
      sub="Solo cuentas, nunca lo que preguntas. Puedes apagarlo cuando quieras"
    >
      <Interruptor
        on={ia.telemetria !== false}
        onChange={(telemetria) => guardarConfig('ia', { ...ia, telemetria })}
        etiqueta="Compartir cuánto uso el asistente"
      />
    </FilaDeAjuste>
  );
}
